#pragma once

#include "world/entities/AEntityComponent.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// What a thing in a hand, or dropped from one, was made from.
class HoldableComponent final : public NoMessageComponent {
public:
    explicit HoldableComponent(Engine::Ref<ItemSystem::Holdables::HoldableItem> item)
        : Item(std::move(item)) {}

    const Engine::Ref<ItemSystem::Holdables::HoldableItem> Item;
};

}
