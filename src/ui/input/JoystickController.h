#pragma once

#include "engine/ui/OnScreenControl.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem {

// A joystick that appears where a drag begins, and writes its deflection to an input control. Only the finger
// that began the drag counts, until it is lifted.
class JoystickController final : public Engine::OnScreenControl,
                                 public Engine::IBeginDragHandler,
                                 public Engine::IDragHandler,
                                 public Engine::IEndDragHandler {
public:
    Engine::Handle<Engine::Rectangle> _canvas;
    // The whole joystick, anchored to the lower left corner of the canvas.
    Engine::Handle<Engine::Rectangle> _joystick;
    Engine::Handle<Engine::Rectangle> _background;
    // The knob.
    Engine::Handle<Engine::Rectangle> _stick;
    std::string _controlPath;
    // Whether the joystick follows a finger that leaves its rim.
    bool _moveJoystickOnDrag = false;

    const std::string& ControlPathInternal() const override { return _controlPath; }

    void OnStarted() override;
    void OnDisabled() override;
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

private:
    void Release();

    // The largest distance of the knob from its neutral position, in units of the canvas.
    float _joystickMagnitude = 0;
    Engine::Vector2 _stickNeutralPosition;
    // Units of the canvas for each pixel of the screen.
    Engine::Vector2 _canvasScreenProportion;
    std::optional<int> _finger;
};

}
