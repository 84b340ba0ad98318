#pragma once

#include "engine/input/Input.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

// Base of the controls on a touch screen that replace a key or stick: writes to the input control that its
// path names, as the real device would. Overrides of OnDisabled must call the version of this class, which
// releases the input control.
class OnScreenControl : public UiComponent {
public:
    // The path of the input control, as in "<Gamepad>/leftStick".
    virtual const std::string& ControlPathInternal() const = 0;

    void OnDisabled() override { SendValueToControl(Vector2()); }

protected:
    void SendValueToControl(const Vector2& value) {
        // A release is sent only after a push, since a real stick may be in use.
        if (value != Vector2() || _sent != Vector2())
            Part<Input>().Write(ControlPathInternal(), value);
        _sent = value;
    }

private:
    Vector2 _sent;
};

// Holds a button down for as long as a finger is on it.
class OnScreenButton final : public OnScreenControl, public IPointerDownHandler, public IPointerUpHandler {
public:
    std::string _controlPath;

    const std::string& ControlPathInternal() const override { return _controlPath; }

    void OnDisabled() override {
        _pointer.reset();
        OnScreenControl::OnDisabled();
    }

    void OnPointerDown(PointerEvent& event) override {
        if (_pointer || event.Button != PointerButton::Left)
            return;
        _pointer = event.Id;
        SendValueToControl({1, 0});
    }

    void OnPointerUp(PointerEvent& event) override {
        if (_pointer != event.Id)
            return;
        _pointer.reset();
        SendValueToControl(Vector2());
    }

private:
    // The id of the finger that pressed the button first.
    std::optional<int> _pointer;
};

}
