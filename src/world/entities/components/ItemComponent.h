#pragma once

#include "world/entities/AEntityComponent.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// What a house or vehicle was made from.
class ItemComponent final : public NoMessageComponent {
public:
    explicit ItemComponent(Engine::Ref<ItemSystem::AItem> item)
        : Item(std::move(item)) {}

    const Engine::Ref<ItemSystem::AItem> Item;
    // Called when what it made stands there.
    Engine::Event<void()> ItemStarted;
};

}
