#pragma once

#include "engine/ui/OnScreenControl.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

// A thumb stick that appears under the finger that begins to drag, and writes how far and where to it pushes.
// Only that finger counts until it is lifted.
class JoystickController final : public Engine::OnScreenControl,
                                 public Engine::IBeginDragHandler,
                                 public Engine::IDragHandler,
                                 public Engine::IEndDragHandler {
public:
    Engine::Handle<Engine::Rectangle> _canvas;
    // The whole stick, anchored to the canvas's lower left corner.
    Engine::Handle<Engine::Rectangle> _joystick;
    Engine::Handle<Engine::Rectangle> _background;
    // The knob.
    Engine::Handle<Engine::Rectangle> _stick;
    std::string _controlPath;
    // Whether the stick follows a finger that leaves its rim.
    bool _moveJoystickOnDrag = false;

    const std::string& ControlPathInternal() const override { return _controlPath; }

    void OnStarted() override;
    void OnDisabled() override;
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

private:
    void LetGo();

    // How far the knob goes, in units of the canvas.
    float _joystickMagnitude = 0;
    Engine::Vector2 _stickNeutralPosition;
    // Units of the canvas for each pixel of the screen.
    Engine::Vector2 _canvasScreenProportion;
    std::optional<int> _finger;
};

}
