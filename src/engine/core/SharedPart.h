#pragma once

#include "engine/core/Runtime.h"

namespace Engine {

// The one T of the running engine, like Part, but usable on any thread: a counted object, made at its first
// use. Callers hold it while they use it.
template <class T>
Ref<T> SharedPart() {
    struct Slot {
        std::mutex Lock;
        Ref<T> Object;
    };

    // Never destroyed, because threads may ask for the part until the very end.
    static Slot& slot = *new Slot;

    struct EndOfEngine {
        ~EndOfEngine() {
            // The part's destructor may ask for the part again, so it must run without the lock.
            Ref<T> object;
            const std::lock_guard lock(slot.Lock);
            std::swap(object, slot.Object);
        }
    };

    const std::lock_guard lock(slot.Lock);
    if (!slot.Object) {
        slot.Object = Make<T>();
        if (IsMainThread())
            Part<EndOfEngine>();
        else
            PostToMainThread([] { Part<EndOfEngine>(); });
    }
    return slot.Object;
}

}
