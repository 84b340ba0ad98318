#pragma once

#include "engine/core/Event.h"

#include <memory>

// Wraps a callback for code that would hold the callback's object strongly. The wrapper holds the object
// weakly, and does nothing once it is destroyed.
template <class... Arguments>
auto MakeWeakCallback(const Engine::Callback<void(Arguments...)>& callback) {
    const auto subscriber = std::make_shared<Engine::SharedEvent<void(Arguments...)>>();
    subscriber->Subscribe(callback);
    return [subscriber](Arguments... arguments) { subscriber->Raise(arguments...); };
}
