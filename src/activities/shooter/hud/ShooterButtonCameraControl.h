#pragma once

#include "ui/input/CameraControl.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Lets the player look around by dragging the shoot button. A knob follows the finger up to the rim of its
// pad.
class ShooterButtonCameraControl final : public InputSystem::CameraControl {
public:
    // The pad, in whose middle the knob rests.
    Engine::Handle<Engine::Rectangle> _background;
    // The knob.
    Engine::Handle<Engine::Rectangle> _stick;
    // How far the knob may go beyond the rim, in units of the canvas.
    float _joystickBorderAdjustment = 0;

    void OnStarted() override;
    void OnDisabled() override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

private:
    float _joystickMagnitude = 0;
    Engine::Vector2 _stickNeutralPosition;
};

}
