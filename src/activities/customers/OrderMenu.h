#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

// A menu on which guests choose what they would like to have.
class OrderMenu final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    using InteractionCommand = Entities::Clickable::InteractionCommand;

    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _orderCommand;
    std::vector<Engine::Ref<ItemSystem::AItem>> _items;

    // Empty before OnStarted, constant afterwards.
    std::vector<Engine::Ref<InteractionCommand>> Commands() override { return _commands; }

    void OnStarted() override;

private:
    std::vector<Engine::Ref<InteractionCommand>> _commands;
};

}
