/*
 * Keeps a lock flag that the constructor sets first and that LockableMessage replaces afterwards
 * through Execute. Lock and LockChanged both rest on the same observable value, so polling and
 * subscribing show the same state.
 */
#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/LockableMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// Whether a house or vehicle is locked.
class LockableComponent final : public AEntityComponentOf<Messages::LockableMessage> {
public:
    explicit LockableComponent(bool locked)
        : _locked(locked) {}

    bool Lock() const { return _locked.Value(); }

    Engine::EventPort<void(const bool&)>& LockChanged() { return _locked.Changed(); }

    void Execute(const Messages::LockableMessage& message) override { _locked.SetValue(message.Lock); }

private:
    Utils::ObservableValue<bool> _locked;
};

}
