#pragma once

#include "engine/values/Math.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class InputDevice;

enum class ControlKind {
    Button, // from 0 to 1; pressed from PressPoint on
    Axis,   // usually from -1 to 1
    Vector, // has two axes
};

// A part of a device that can be pressed, pushed or moved. It lives as long as the engine runs.
class InputControl {
public:
    // The name within the device, as in "leftStick/up".
    const std::string& Name() const { return _name; }

    InputDevice& Device() const { return *_device; }

    // The name with the device, as in "<Gamepad>/leftStick/up".
    std::string Path() const;

    ControlKind Kind() const { return _kind; }

    // The value of a button or axis, or the length of a vector.
    float Value() const;
    Vector2 Vector() const;

    // The value from which on a button counts as pressed.
    static constexpr float PressPoint = 0.5f;

    bool IsPressed() const { return Value() >= PressPoint; }

    // Whether the values are movements, as those of a mouse: the values of one frame are added, and a frame
    // without new ones resets the control to zero.
    bool IsMovement() const { return _isMovement; }

    // Whether a change of the other control can change this one, because they are the same or belong
    // to one stick.
    bool SharesValueWith(const InputControl& other) const;

    // What the control is usually for, as in "Submit", "Cancel" or "Back"; may be empty.
    const std::vector<std::string>& Usages() const { return _usages; }

    // The character that a key types in the player's keyboard layout, in capitals; 0 for none.
    char32_t Character() const { return _character; }

    void SetCharacter(char32_t character) { _character = character; }

private:
    friend class InputDevice;
    friend class Input;

    // The part of a stick's vector that this control stands for.
    enum class Share { Whole, X, Y, Up, Down, Left, Right };

    void Apply(const Vector2& value);

    std::string _name;
    InputDevice* _device = nullptr;
    InputControl* _whole = nullptr;
    ControlKind _kind = ControlKind::Button;
    Share _share = Share::Whole;
    bool _isMovement = false;
    Vector2 _value;
    std::vector<std::string> _usages;
    char32_t _character = 0;
};

// A keyboard, mouse, touch screen or gamepad, or a virtual device for on-screen controls.
class InputDevice {
public:
    // The kind of device, as paths name it: "Keyboard".
    const std::string& Layout() const { return _layout; }

    const std::vector<std::unique_ptr<InputControl>>& Controls() const { return _controls; }

    // The control of this name, or none.
    InputControl* Find(std::string_view name) const;

private:
    friend class Input;

    explicit InputDevice(std::string layout)
        : _layout(std::move(layout)) {}

    InputControl& Add(std::string name, ControlKind kind, std::vector<std::string> usages = {});
    InputControl& AddMovement(std::string name);
    // Adds a vector, and its two axes and four directions as controls of their own.
    InputControl& AddStick(const std::string& name);

    std::string _layout;
    std::vector<std::unique_ptr<InputControl>> _controls;
};

}
