#pragma once

#include "engine/core/Runtime.h"
#include "engine/input/InputDevice.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// One thing that the player did: a control has a new value, or text was typed.
struct InputEvent {
    // None if text was typed.
    InputControl* Control = nullptr;
    // x is the value of a button or axis.
    Vector2 Value;
    // The key was held down until it repeats.
    bool IsRepeat = false;
    // What the player typed, of any length.
    std::string Text = {};
};

// The input devices and what happens on them: Part<Input>(). Events come from the window, from on-screen
// controls and from tests alike; they wait until the frame's input phase and are applied there one by one, so
// that a press and a release within one frame are both seen. Those that are written meanwhile wait for the
// next frame. The devices are "Keyboard", "Mouse", "Touchscreen" (with "touch0/position", "touch0/press" and
// so on), "Gamepad" and "VirtualMouse"; places on the screen are in pixels from the lower left.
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

    // Lets go of all that is pressed or pushed: the window has lost the focus.
    void ReleaseAll();

    // --- Who gets it ---

    // Whether something lies over the game that is no part of it, such as an ad. Until it has gone, what is
    // held down is let go of, no key and no text reaches anybody, and pointers reach the canvases alone.
    bool IsCovered() const { return _isCovered; }

    void SetCovered(bool isCovered);

    // --- Controls ---

    // All controls that a path names: "<Keyboard>/space", "<Gamepad>/leftStick/up",
    // "<Touchscreen>/touch*/press";
    // "*/{Submit}" by what they are for, on any device; "<Keyboard>/#(E)" by the character that the key
    // types.
    std::vector<InputControl*> FindAll(std::string_view path) const;

    // The first of them; throws KeyNotFoundError if there is none.
    InputControl& At(std::string_view path) const;

    const std::vector<std::unique_ptr<InputDevice>>& Devices() const { return _devices; }

    // --- What the window is to do ---

    // Whether typed text is wanted: a text field has the focus. The system may show a keyboard.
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
    // The movements that are not zero, and those that have moved in this frame.
    std::vector<InputControl*> _moving;
    Event<void(const InputEvent&)> _applied;
    bool _isTextWanted = false;
    bool _isCursorVisible = true;
    bool _isCovered = false;
    const PhaseWork _applying{Phase::Input, [this] { ApplyWaiting(); }};
};

}
