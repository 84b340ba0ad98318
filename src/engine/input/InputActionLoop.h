#pragma once

#include "engine/input/InputAction.h"

namespace Engine {

// Lets the actions that are on hear what happens on the devices: Part<InputActionLoop>(). Part of the frame
// loop; the game has no use for it.
class InputActionLoop {
public:
    InputActionLoop();
    ~InputActionLoop();
    InputActionLoop(const InputActionLoop&) = delete;
    InputActionLoop& operator=(const InputActionLoop&) = delete;

    void Add(InputAction& action);
    void Remove(const InputAction& action);

    long NextOrder() { return ++_latestOrder; }

private:
    void Hear(const InputEvent& event);
    void CheckStates();

    // In their order.
    std::vector<Handle<InputAction>> _enabled;
    long _latestOrder = 0;
    Callback<void(const InputEvent&)> _atApplied;
    // After all events of the frame.
    const PhaseWork _checking{Phase::Input, [this] { CheckStates(); }};
};

}
