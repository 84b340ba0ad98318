#pragma once

#include "engine/cameras/TrailingPoint.h"
#include "engine/scene/Component.h"

namespace Engine {

// The optics of a camera. The field of view is the vertical angle in degrees.
struct Lens {
    float FieldOfView = 60;
    float NearClip = 0.3f;
    float FarClip = 1000;

    bool operator==(const Lens&) const = default;
};

// A view that the main camera can show; see CameraDirector. The virtual camera that was enabled last is live.
// The view is from the position of its object, which the game sets or which follows a target.
class VirtualCamera : public Component {
public:
    Engine::Lens _lens;

    // The object that the camera moves with, if any.
    Handle<Engine::Transform> _follow;
    // The camera's offset from _follow, in the local directions of that object.
    Vector3 _followOffset;

    // The object that the camera turns to, if any.
    Handle<Engine::Transform> _lookAt;

    // How far the camera's position lags behind _follow, in seconds.
    float _followLag = 0;
    // How far the point that the camera looks at lags behind _lookAt, in seconds.
    float _lookLag = 0;

    // Raised when the camera becomes live, with the camera that was live before, or none. Handlers can
    // already read the director's blend, and their changes to the camera show at once.
    EventPort<void(VirtualCamera& live, const Handle<VirtualCamera>& former)>& BecameLive() {
        return _becameLive;
    }

    // Forgets the targets' previous positions, so that the camera goes to its place without any lag.
    virtual void DropFormerState();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // Turns the camera by the player's input; called once in each frame while the camera is live.
    virtual void HandleInput(float seconds) { (void)seconds; }

    // Moves the object to where the camera looks from at this moment.
    virtual void UpdatePlacement(float seconds);

    // Places the object at this position, as corrected by its CameraLimit, and turns it towards the target.
    void LookFrom(const Vector3& position, const Vector3& target, float seconds);

    TrailingPoint _followed;

private:
    friend class CameraDirector;

    TrailingPoint _watched;
    Event<void(VirtualCamera&, const Handle<VirtualCamera>&)> _becameLive;
};

}
