#include "engine/core/Counted.h"

#include "engine/tasks/Frames.h"

namespace Engine {

namespace {

// Added to the number of holders when the last reference is released. So a destructor may hold its object for
// a moment, for example to unsubscribe, without deleting it once more.
constexpr int BeingDeleted = -(1 << 30);

}

bool Lifetime::TryHold() {
    int holders = Holders.load(std::memory_order_relaxed);
    while (holders > 0) {
        if (Holders.compare_exchange_weak(holders, holders + 1, std::memory_order_acquire))
            return true;
    }
    return false;
}

void Lifetime::Release() {
    if (Holders.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    Holders.fetch_add(BeingDeleted, std::memory_order_relaxed);
    if (IsMainThread() || !PostToMainThread([object = Object] { delete object; }))
        delete Object;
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
    // If the constructor threw, the first reference is still counted. Further references belong to coroutines
    // that the constructor or destructor has started; these must never run again.
    const int own = _lifetime->Holders > 0 ? 1 : BeingDeleted;
    if (_lifetime->Holders != own)
        Detail::DestroyFramesHolding(*this);
    // If references are left, the counts must stay, because those references still use them.
    if (_lifetime->Holders == own)
        _lifetime->StopObserving();
}

void Detail::ThrowMissingReference() {
    throw MissingReferenceError("The reference is empty, or what it referred to has been destroyed.");
}

}
