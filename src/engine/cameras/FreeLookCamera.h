#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/input/InputAction.h"

namespace Engine {

// A virtual camera that the player turns about its target. It goes round on an orbit between three authored
// ones and looks at the target of that orbit.
class FreeLookCamera final : public VirtualCamera {
public:
    struct Orbit {
        // Above the followed object, and away from it.
        float Height = 0;
        float Radius = 0;
        // What it looks at from there; without it, the followed object.
        Handle<Engine::Transform> Target;
    };

    Orbit _bottom{0.4f, 3};
    Orbit _middle{2.2f, 5};
    Orbit _top{5, 3.5f};

    // Turns it: x to the right, y up. None for a camera that only the game turns.
    Handle<InputAction> _turnAction;

    // How far one unit of a movement turns it, in degrees and in heights; and one unit of a stick in a
    // second.
    Vector2 _turnByMovement{24, 0.15f};
    Vector2 _turnPerSecond{180, 1};

    // Degrees to the right, within [0, 360). At 0 it is behind its target, as that faced when the former
    // state was dropped.
    float Heading() const { return _heading; }

    void SetHeading(float degrees) { _heading = WrapAngle(degrees); }

    // From 0 on the bottom orbit over 0.5 on the middle one to 1 on the top one.
    float Height() const { return _height; }

    void SetHeight(float height) { _height = Clamp01(height); }

    void DropFormerState() override;

protected:
    void Steer(float seconds) override;
    void Place(float seconds) override;

private:
    float _heading = 0;
    float _height = 0.5f;
    // Where the target faced.
    float _targetHeading = 0;
};

}
