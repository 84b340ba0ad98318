#pragma once

#include "engine/cameras/TrailingPoint.h"
#include "engine/scene/Component.h"

namespace Engine {

// How a camera sees, wherever it is. The angle goes from top to bottom, in degrees.
struct Lens {
    float FieldOfView = 60;
    float NearClip = 0.3f;
    float FarClip = 1000;

    bool operator==(const Lens&) const = default;
};

// A view that the main camera can take; see CameraDirector. The one that was switched on last is live. Its
// object stands where it looks from: where it is put, or where its target takes it.
class VirtualCamera : public Component {
public:
    Engine::Lens _lens;

    // What it goes along with, if anything, and where it is from there, in the target's own directions.
    Handle<Engine::Transform> _follow;
    Vector3 _followOffset;

    // What it turns to, if anything.
    Handle<Engine::Transform> _lookAt;

    // How many seconds it lags behind these two.
    float _followLag = 0;
    float _lookLag = 0;

    // Raised when it becomes live, with the camera that was live before, or none. The director's blend can be
    // read already, and what is done to the camera here shows at once.
    EventPort<void(VirtualCamera& live, const Handle<VirtualCamera>& former)>& BecameLive() {
        return _becameLive;
    }

    // Forgets what it comes from: next time it is where its targets have it, without any lag.
    virtual void DropFormerState();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // Turns it as the player wants; once in each frame while it is live.
    virtual void Steer(float seconds) { (void)seconds; }

    // Brings its object to where it looks from by now.
    virtual void Place(float seconds);

    // The object at this point, turned to the other one if that is elsewhere.
    void LookFrom(const Vector3& position, const Vector3& target, float seconds);

    TrailingPoint _followed;

private:
    friend class CameraDirector;

    TrailingPoint _watched;
    Event<void(VirtualCamera&, const Handle<VirtualCamera>&)> _becameLive;
};

}
