/*
 * Collects input events in a queue and applies them in the input phase. Write and ReleaseAll only
 * add to the queue; ApplyWaiting then passes the events to Apply one by one, which updates the
 * control and calls the handlers. Movements add up within a frame and return to zero in the next
 * one without any. Paths are resolved by FindAll, which compares the device layout first and then
 * the name, usage or character of each control.
 */
#include "engine/input/Input.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/values/Text.h"

namespace Engine {

namespace {

constexpr int FingerCount = 10;

// Whether a name fits a pattern in which * stands for any text.
bool Matches(std::string_view pattern, std::string_view name) {
    const std::size_t star = pattern.find('*');
    if (star == std::string_view::npos)
        return EqualsIgnoringCase(pattern, name);
    if (name.size() < star || !EqualsIgnoringCase(pattern.substr(0, star), name.substr(0, star)))
        return false;
    const std::string_view rest = pattern.substr(star + 1);
    // The end of the name is included, so that a star at the end of a pattern can stand for no
    // text or for all that is left.
    for (std::size_t i = star; i <= name.size(); ++i) {
        if (Matches(rest, name.substr(i)))
            return true;
    }
    return false;
}

// The text between the given beginning and end, or none if it does not have these.
std::optional<std::string_view> Between(
    std::string_view text, std::string_view first, std::string_view last) {
    // The size check keeps the beginning and the end from overlapping, which would make the length
    // below wrap around.
    if (text.size() < first.size() + last.size() || !text.starts_with(first) || !text.ends_with(last))
        return {};
    return text.substr(first.size(), text.size() - first.size() - last.size());
}

// Braces ask for a usage and "#(...)" for a character; anything else is a name, possibly with
// stars. Case is ignored, so "#(e)" finds the key with the character E.
bool MatchesControl(std::string_view part, const InputControl& control) {
    if (const auto usage = Between(part, "{", "}"))
        return std::ranges::any_of(
            control.Usages(), [&](const std::string& own) { return EqualsIgnoringCase(own, *usage); });
    if (const auto character = Between(part, "#(", ")"))
        return control.Character() != 0 &&
               EqualsIgnoringCase(ToUtf8(std::u32string(1, control.Character())), *character);
    return Matches(part, control.Name());
}

// Whether an event still counts while the game is covered: those of pointers do, those that release a
// control, and those of the back key, which may close what covers the game.
bool CountsWhileCovered(const InputEvent& event) {
    // Typed text has no control and is dropped.
    if (!event.Control)
        return false;
    const std::string& device = event.Control->Device().Layout();
    // Releases must get through, or a key let go while the game is covered would stay pressed.
    // "VirtualMouse" is not among the pointers here.
    return device == "Mouse" || device == "Touchscreen" || event.Value == Vector2() ||
           MatchesControl("{Back}", *event.Control);
}

}

Input::Input() {
    AddDevices();
}

// The reference stays valid when more devices are added, since the list holds pointers to them.
InputDevice& Input::Add(std::string layout) {
    return *_devices.emplace_back(new InputDevice(std::move(layout)));
}

void Input::AddDevices() {
    using enum ControlKind;
    InputDevice& keyboard = Add("Keyboard");
    for (char key = 'a'; key <= 'z'; ++key)
        keyboard.Add(std::string(1, key), Button).SetCharacter(static_cast<char32_t>(key - 'a' + 'A'));
    for (char key = '0'; key <= '9'; ++key) {
        keyboard.Add(std::string(1, key), Button).SetCharacter(static_cast<char32_t>(key));
        // The numpad key gets no character here, so that "#(5)" means the key in the number row.
        keyboard.Add("numpad" + std::string(1, key), Button);
    }
    for (int key = 1; key <= 12; ++key)
        keyboard.Add("f" + std::to_string(key), Button);
    for (const char* key : {"space", "tab", "backspace", "delete", "insert", "home", "end", "pageUp",
             "pageDown", "upArrow", "downArrow", "leftArrow", "rightArrow", "leftShift", "rightShift",
             "leftCtrl", "rightCtrl", "leftAlt", "rightAlt", "leftMeta", "rightMeta", "capsLock", "numLock",
             "scrollLock", "printScreen", "pause", "contextMenu", "minus", "equals", "leftBracket",
             "rightBracket", "backslash", "semicolon", "quote", "backquote", "comma", "period", "slash",
             "numpadDivide", "numpadMultiply", "numpadMinus", "numpadPlus", "numpadPeriod", "numpadEquals"})
        keyboard.Add(key, Button);
    keyboard.Add("enter", Button, {"Submit"});
    keyboard.Add("numpadEnter", Button, {"Submit"});
    keyboard.Add("escape", Button, {"Cancel", "Back"});

    for (const char* layout : {"Mouse", "VirtualMouse"}) {
        InputDevice& mouse = Add(layout);
        mouse.Add("position", Vector);
        mouse.AddMovement("delta");
        mouse.AddMovement("scroll");
        for (const char* button :
            {"leftButton", "rightButton", "middleButton", "backButton", "forwardButton"})
            mouse.Add(button, Button);
    }

    InputDevice& touchscreen = Add("Touchscreen");
    for (int finger = 0; finger < FingerCount; ++finger) {
        const std::string touch = "touch" + std::to_string(finger);
        // These names contain a slash themselves, which works because FindAll splits a path only
        // at its first slash.
        touchscreen.Add(touch + "/position", Vector);
        touchscreen.AddMovement(touch + "/delta");
        touchscreen.Add(touch + "/press", Button);
    }

    InputDevice& gamepad = Add("Gamepad");
    gamepad.AddStick("leftStick");
    gamepad.AddStick("rightStick");
    gamepad.AddStick("dpad");
    gamepad.Add("buttonSouth", Button, {"Submit"});
    gamepad.Add("buttonEast", Button, {"Cancel", "Back"});
    for (const char* button : {"buttonWest", "buttonNorth", "leftShoulder", "rightShoulder", "leftTrigger",
             "rightTrigger", "leftStickPress", "rightStickPress", "start", "select"})
        gamepad.Add(button, Button);
}

void Input::WriteText(std::string text) {
    Write(InputEvent{.Text = std::move(text)});
}

// Queues zero values instead of changing the controls, so that handlers hear of the releases in
// the input phase.
void Input::ReleaseAll() {
    // An event that is still waiting may press a control, too.
    const auto isAboutToBePressed = [this](const InputControl& control) {
        // If a press of "space" is waiting, its value is still zero, but the release queued behind
        // it is needed to undo it.
        return std::ranges::any_of(_waiting, [&](const InputEvent& event) {
            return event.Control && event.Value != Vector2() && control.SharesValueWith(*event.Control);
        });
    };
    for (const auto& device : _devices) {
        for (const auto& control : device->Controls()) {
            // Positions keep their values, and movements end by themselves.
            const bool isHeld =
                !control->_whole && !control->IsMovement() &&
                !(control->Kind() == ControlKind::Vector && control->Name().ends_with("position"));
            if (isHeld && (control->_value != Vector2() || isAboutToBePressed(*control)))
                Write(*control, Vector2());
        }
    }
}

void Input::SetCovered(bool isCovered) {
    // Only the change to covered releases controls. The flag is already set when these releases
    // are applied, but zero values still count then. Presses that were waiting are judged by the
    // new state, too.
    if (std::exchange(_isCovered, isCovered) != isCovered && isCovered)
        ReleaseAll();
}

std::vector<InputControl*> Input::FindAll(std::string_view path) const {
    std::vector<InputControl*> found;
    // "<Touchscreen>/touch0/press" splits into "<Touchscreen>" and "touch0/press". A path without
    // a slash finds nothing.
    const std::size_t slash = path.find('/');
    if (slash == std::string_view::npos)
        return found;
    const std::string_view layout = path.substr(0, slash);
    const std::string_view control = path.substr(slash + 1);
    for (const auto& device : _devices) {
        if (layout != "*" && !EqualsIgnoringCase(layout, "<" + device->Layout() + ">"))
            continue;
        for (const auto& candidate : device->Controls()) {
            if (MatchesControl(control, *candidate))
                found.push_back(candidate.get());
        }
    }
    return found;
}

InputControl& Input::At(std::string_view path) const {
    const std::vector<InputControl*> found = FindAll(path);
    if (found.empty())
        throw KeyNotFoundError("There is no input control '" + std::string(path) + "'.");
    return *found.front();
}

void Input::ApplyWaiting() {
    // Movements of the last frame are reset to zero here, unless there are new ones in this frame.
    const std::vector<InputControl*> moved = std::exchange(_moving, {});
    for (const InputEvent& event : std::exchange(_waiting, {}))
        Apply(event);
    // Runs after the new events, so a movement that continues does not drop to zero in between.
    // The reset goes through Apply, and handlers are told of it.
    for (InputControl* control : moved) {
        if (control->_value != Vector2() && std::ranges::find(_moving, control) == _moving.end())
            Apply({control, Vector2()});
    }
}

void Input::Apply(const InputEvent& event) {
    if (_isCovered && !CountsWhileCovered(event))
        return;
    InputControl* const control = event.Control;
    if (control && control->IsMovement()) {
        // The first movement in a frame replaces the old value and later ones add to it: (3, 0)
        // and then (2, 1) leave the control at (5, 1), while the second event still carries (2,
        // 1).
        const bool isFirst = std::ranges::find(_moving, control) == _moving.end();
        control->Apply(isFirst ? event.Value : control->_value + event.Value);
        // A zero is not remembered, so the next movement in the frame still counts as the first.
        if (isFirst && event.Value != Vector2())
            _moving.push_back(control);
    } else if (control) {
        control->Apply(event.Value);
    }
    _applied.ForEach([&](auto&& call) { Log::Guard([&] { call(event); }); });
}

}
