/*
 * Keeps an optional owner id, given at construction and replaced by later messages, and offers it
 * as a value and as a change event.
 */
#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/PublicOwnerMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The player to whom a house or vehicle belongs.
class PublicOwnerComponent final : public AEntityComponentOf<Messages::PublicOwnerMessage> {
public:
    using Optional = std::optional<EntityId>;

    explicit PublicOwnerComponent(Optional owner)
        : _owner(std::move(owner)) {}

    const Optional& Owner() const { return _owner.Value(); }

    Engine::EventPort<void(const Optional&)>& OwnerChanged() { return _owner.Changed(); }

    // The message carries a plain EntityId, so only the constructor can leave the owner empty.
    void Execute(const Messages::PublicOwnerMessage& message) override { _owner.SetValue(message.Owner); }

private:
    Utils::ObservableValue<Optional> _owner;
};

}
