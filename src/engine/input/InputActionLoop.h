#pragma once

#include "engine/input/InputAction.h"

namespace Engine {

// Passes input events to the actions that are enabled: Part<InputActionLoop>(). For the frame loop only.
class InputActionLoop {
public:
    InputActionLoop();
    ~InputActionLoop();
    InputActionLoop(const InputActionLoop&) = delete;
    InputActionLoop& operator=(const InputActionLoop&) = delete;

    void Add(InputAction& action);
    void Remove(const InputAction& action);

    // To be called by a handler of an action: no other action gets the input event that it handles.
    void Consume() { _isConsumed = true; }

    // Counts a button that has been held since before the action was enabled as pressed now.
    static void PressIfHeld(InputAction& action);

    long NextOrder() { return ++_latestOrder; }

private:
    void OnInputApplied(const InputEvent& event);
    void CheckStates();

    // Sorted by the order in which the actions were made.
    std::vector<Handle<InputAction>> _enabled;
    long _latestOrder = 0;
    bool _isConsumed = false;
    Callback<void(const InputEvent&)> _atApplied;
    // Runs after all events of the frame.
    const PhaseWork _checking{Phase::Input, [this] { CheckStates(); }};
};

}
