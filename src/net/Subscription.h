#pragma once

#include "engine/core/Event.h"

#include <memory>

// What to hand to someone who keeps callbacks, in place of one that must end with the object that it belongs
// to, as an event's handlers do.
template <class... Arguments>
auto EndingWithOwner(const Engine::Callback<void(Arguments...)>& callback) {
    const auto subscriber = std::make_shared<Engine::SharedEvent<void(Arguments...)>>();
    subscriber->Subscribe(callback);
    return [subscriber](Arguments... arguments) { subscriber->Raise(arguments...); };
}
