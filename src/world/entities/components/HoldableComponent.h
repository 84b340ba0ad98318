#pragma once

#include "world/entities/AEntityComponent.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The item of a thing that is held or was dropped.
class HoldableComponent final : public NoMessageComponent {
public:
    explicit HoldableComponent(Engine::Ref<ItemSystem::Holdables::HoldableItem> item)
        : Item(std::move(item)) {}

    const Engine::Ref<ItemSystem::Holdables::HoldableItem> Item;
};

}
