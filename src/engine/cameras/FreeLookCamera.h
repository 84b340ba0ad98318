#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/input/InputAction.h"

namespace Engine {

// A virtual camera that the player turns around its target. It moves on an orbit that is interpolated between
// three authored ones, and looks at the target of that orbit.
class FreeLookCamera final : public VirtualCamera {
public:
    struct Orbit {
        // The height above the followed object.
        float Height = 0;
        // The horizontal distance from the followed object.
        float Radius = 0;
        // What the camera looks at from this orbit; the followed object if there is none.
        Handle<Engine::Transform> Target;
    };

    Orbit _bottom{0.4f, 3};
    Orbit _middle{2.2f, 5};
    Orbit _top{5, 3.5f};

    // The action that turns the camera: x to the right, y up. None for a camera that only the game turns.
    Handle<InputAction> _turnAction;

    // Turn for one unit of mouse movement: x in degrees, y in units of Height().
    Vector2 _turnByMovement{24, 0.15f};
    // The same for a fully pushed stick, per second.
    Vector2 _turnPerSecond{180, 1};

    // The angle around the target, in degrees to the right, within [0, 360). At 0 the camera is behind the
    // target, by the direction in which the target faced at the last DropFormerState.
    float Heading() const { return _heading; }

    void SetHeading(float degrees) { _heading = WrapAngle(degrees); }

    // The place between the orbits: 0 is the bottom one, 0.5 the middle one, 1 the top one.
    float Height() const { return _height; }

    void SetHeight(float height) { _height = Clamp01(height); }

    void DropFormerState() override;

protected:
    void HandleInput(float seconds) override;
    void UpdatePlacement(float seconds) override;

private:
    float _heading = 0;
    float _height = 0.5f;
    // The heading of the followed object at the last DropFormerState, in degrees.
    float _targetHeading = 0;
};

}
