#pragma once

#include "engine/core/Runtime.h"
#include "engine/input/InputDevice.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// One event of an input device: a control has a new value, or text was typed.
struct InputEvent {
    // Null if text was typed.
    InputControl* Control = nullptr;
    // The value of a button or axis is in x.
    Vector2 Value;
    // Whether this is the automatic repeat of a key that is held down.
    bool IsRepeat = false;
    // The text that was typed, of any length.
    std::string Text = {};
};

// The input devices and what happens on them: Part<Input>(). Events come from the window, from on-screen
// controls and from tests. They wait until the frame's input phase and are applied there one by one, so that
// a press and a release within one frame both count. Events that are written during that phase wait for the
// next frame. The devices are "Keyboard", "Mouse", "Touchscreen" (with "touch0/position", "touch0/press" and
// so on), "Gamepad" and "VirtualMouse". Positions on the screen are in pixels from the lower left.
class Input {
public:
    Input();

    // Raised for each event, once its control has the new value.
    EventPort<void(const InputEvent&)>& Applied() { return _applied; }

    // --- Writing ---

    void Write(InputEvent event) { _waiting.push_back(std::move(event)); }

    void Write(InputControl& control, const Vector2& value) { Write(InputEvent{&control, value}); }

    void Write(InputControl& control, float value) { Write(control, Vector2(value, 0)); }

    // The first control that the path names; throws KeyNotFoundError if there is none.
    void Write(std::string_view path, const Vector2& value) { Write(At(path), value); }

    void Write(std::string_view path, float value) { Write(At(path), value); }

    void WriteText(std::string text);

    // Releases all controls that are pressed or pushed, for example because the window has lost the focus.
    void ReleaseAll();

    // --- Covering ---

    // Whether something that is not part of the game, such as an ad, lies over it. Controls that are held
    // down are released then. Until it has gone, pointers only reach the canvases, and keys and text are
    // ignored, but for the key that leads back.
    bool IsCovered() const { return _isCovered; }

    void SetCovered(bool isCovered);

    // --- Controls ---

    // All controls that a path names, as in "<Keyboard>/space", "<Gamepad>/leftStick/up" or
    // "<Touchscreen>/touch*/press". "*/{Submit}" names controls by their usage, on any device;
    // "<Keyboard>/#(E)" names a key by the character that it types.
    std::vector<InputControl*> FindAll(std::string_view path) const;

    // The first control that a path names. Throws KeyNotFoundError if there is none.
    InputControl& At(std::string_view path) const;

    const std::vector<std::unique_ptr<InputDevice>>& Devices() const { return _devices; }

    // --- Requests to the window ---

    // Whether a text field has the focus and needs typed text. The system may then show a keyboard.
    bool IsTextWanted() const { return _isTextWanted; }

    void SetTextWanted(bool isWanted) { _isTextWanted = isWanted; }

    bool IsCursorVisible() const { return _isCursorVisible; }

    void SetCursorVisible(bool isVisible) { _isCursorVisible = isVisible; }

private:
    InputDevice& Add(std::string layout);
    void AddDevices();
    void ApplyWaiting();
    void Apply(const InputEvent& event);

    std::vector<std::unique_ptr<InputDevice>> _devices;
    std::vector<InputEvent> _waiting;
    // The movement controls that have got a value in this frame.
    std::vector<InputControl*> _moving;
    Event<void(const InputEvent&)> _applied;
    bool _isTextWanted = false;
    bool _isCursorVisible = true;
    bool _isCovered = false;
    const PhaseWork _applying{Phase::Input, [this] { ApplyWaiting(); }};
};

}
