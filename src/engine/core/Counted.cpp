#include "engine/core/Counted.h"

#include "engine/tasks/Frames.h"

namespace Engine {

bool Lifetime::TryHold() {
    int holders = Holders.load(std::memory_order_relaxed);
    while (holders > 0) {
        if (Holders.compare_exchange_weak(holders, holders + 1, std::memory_order_acquire))
            return true;
    }
    return false;
}

void Lifetime::LetGo() {
    if (Holders.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    if (IsMainThread())
        delete Object;
    else
        PostToMainThread([object = Object] { delete object; });
}

void Lifetime::StopObserving() {
    if (Observers.fetch_sub(1, std::memory_order_acq_rel) == 1)
        delete this;
}

Counted::Counted()
    : _lifetime(new Lifetime) {
    _lifetime->Object = this;
}

Counted::~Counted() {
    _lifetime->Destroyed = true;
    if (_lifetime->Holders > 0) {
        // A constructor threw. Frames that it started hold this object and must never run again; whoever else
        // got a hold keeps a reference to nothing, and with it the counts.
        Detail::DestroyFramesHolding(*this);
        if (_lifetime->Holders > 1)
            return;
        _lifetime->Holders = 0;
    }
    _lifetime->StopObserving();
}

void Detail::ThrowMissingReference() {
    throw MissingReferenceError("The reference is empty, or what it referred to has been destroyed.");
}

}
