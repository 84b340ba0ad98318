#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"

namespace Engine {

// How the view goes from one virtual camera to another. A cut takes no time.
struct CameraBlend {
    Handle<VirtualCamera> From;
    Handle<VirtualCamera> To;
    float Seconds = 0;
    float Passed = 0;

    // How much of the way is done.
    float Weight() const {
        const float part = Passed < Seconds ? Passed / Seconds : 1;
        return part * part * (3 - 2 * part);
    }
};

// Lets the camera beside it see what the live virtual camera sees: the one that was switched on last. When
// another one becomes live, the view goes there from where it is. Without any, it stays.
class CameraDirector final : public Component {
public:
    using Needs = Camera;

    float _blendSeconds = 0.8f;
    // The view flies no farther than this: it cuts.
    float _longestFlight = 200;

    // The latest blend, also when it has ended.
    const CameraBlend& Blend() const { return _blend; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct View {
        Vector3 Position;
        // Angles, so that the horizon stays level on the way.
        Vector3 Euler;
        Engine::Lens Lens;
    };

    void Direct();
    void GoTo(VirtualCamera& camera);
    void Show(float seconds);
    View Shown() const;

    Handle<VirtualCamera> _live;
    bool _hasShown = false;
    CameraBlend _blend;
    // What the view was away from the live camera's when the blend began.
    View _distance;
    // While it is on.
    std::optional<PhaseWork> _directing;
};

}
