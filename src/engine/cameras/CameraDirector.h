#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"

namespace Engine {

// A transition of the view from one virtual camera to another. A cut takes 0 seconds.
struct CameraBlend {
    Handle<VirtualCamera> From;
    Handle<VirtualCamera> To;
    float Seconds = 0;
    float Elapsed = 0;

    // The blend's progress from 0 to 1, eased in and out.
    float Weight() const {
        const float part = Elapsed < Seconds ? Elapsed / Seconds : 1;
        return part * part * (3 - 2 * part);
    }
};

// Makes the camera of the same object show the view of the live virtual camera, which is the one that was
// enabled last. When another one becomes live, the view blends to it from its present place. Without any
// virtual camera, the view stays where it is.
class CameraDirector final : public Component {
public:
    using Needs = Camera;

    float _blendSeconds = 0.8f;

    // The latest blend, even if it has ended.
    const CameraBlend& Blend() const { return _blend; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct View {
        Vector3 Position;
        // Euler angles, so that the horizon stays level during a blend.
        Vector3 Euler;
        Engine::Lens Lens;
    };

    void UpdateView();
    void SwitchTo(VirtualCamera& camera);
    void ApplyView(float seconds);
    View CurrentView() const;

    Handle<VirtualCamera> _live;
    bool _hasView = false;
    CameraBlend _blend;
    // The view's offset from the live camera's view when the blend began.
    View _startOffset;
    // Set while the component is enabled.
    std::optional<PhaseWork> _updating;
};

}
