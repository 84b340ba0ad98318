#include "engine/input/InputDevice.h"

namespace Engine {

std::string InputControl::Path() const {
    return "<" + _device->Layout() + ">/" + _name;
}

float InputControl::Value() const {
    const Vector2& whole = _whole ? _whole->_value : _value;
    switch (_share) {
    case Share::Whole:
        return _kind == ControlKind::Vector ? Length(whole) : whole.x;
    case Share::X:
        return whole.x;
    case Share::Y:
        return whole.y;
    case Share::Up:
        return std::max(whole.y, 0.0f);
    case Share::Down:
        return std::max(-whole.y, 0.0f);
    case Share::Left:
        return std::max(-whole.x, 0.0f);
    case Share::Right:
        return std::max(whole.x, 0.0f);
    }
    return 0;
}

Vector2 InputControl::Vector() const {
    return _kind == ControlKind::Vector ? _value : Vector2(Value(), 0);
}

bool InputControl::SharesValueWith(const InputControl& other) const {
    // The axes and directions of a stick are parts of the same vector.
    const InputControl* const whole = _whole ? _whole : this;
    return whole == (other._whole ? other._whole : &other);
}

void InputControl::Apply(const Vector2& value) {
    // Releasing a direction resets the axis only if the axis points that way: the opposite direction may have
    // been pressed meanwhile.
    const auto push = [&value](float& axis, float sign) {
        if (value.x != 0)
            axis = sign * value.x;
        else if (axis * sign > 0)
            axis = 0;
    };
    Vector2& whole = _whole ? _whole->_value : _value;
    switch (_share) {
    case Share::Whole:
        whole = value;
        break;
    case Share::X:
        whole.x = value.x;
        break;
    case Share::Y:
        whole.y = value.x;
        break;
    case Share::Up:
        push(whole.y, 1);
        break;
    case Share::Down:
        push(whole.y, -1);
        break;
    case Share::Left:
        push(whole.x, -1);
        break;
    case Share::Right:
        push(whole.x, 1);
        break;
    }
}

InputControl* InputDevice::Find(std::string_view name) const {
    const auto found = std::ranges::find(_controls, name, [](const auto& control) { return control->_name; });
    return found == _controls.end() ? nullptr : found->get();
}

InputControl& InputDevice::Add(std::string name, ControlKind kind, std::vector<std::string> usages) {
    InputControl& control = *_controls.emplace_back(std::make_unique<InputControl>());
    control._name = std::move(name);
    control._device = this;
    control._kind = kind;
    control._usages = std::move(usages);
    return control;
}

InputControl& InputDevice::AddMovement(std::string name) {
    InputControl& control = Add(std::move(name), ControlKind::Vector);
    control._isMovement = true;
    return control;
}

InputControl& InputDevice::AddStick(const std::string& name) {
    using Share = InputControl::Share;
    InputControl& stick = Add(name, ControlKind::Vector);
    const auto addPart = [&](const char* part, ControlKind kind, Share share) {
        InputControl& control = Add(name + "/" + part, kind);
        control._whole = &stick;
        control._share = share;
    };
    addPart("x", ControlKind::Axis, Share::X);
    addPart("y", ControlKind::Axis, Share::Y);
    addPart("up", ControlKind::Button, Share::Up);
    addPart("down", ControlKind::Button, Share::Down);
    addPart("left", ControlKind::Button, Share::Left);
    addPart("right", ControlKind::Button, Share::Right);
    return stick;
}

}
