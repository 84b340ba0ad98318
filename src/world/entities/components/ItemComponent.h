#pragma once

#include "world/entities/AEntityComponent.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The item of a house or vehicle.
class ItemComponent final : public NoMessageComponent {
public:
    explicit ItemComponent(Engine::Ref<ItemSystem::AItem> item)
        : Item(std::move(item)) {}

    const Engine::Ref<ItemSystem::AItem> Item;

    // Raised when the scene object of the item has started.
    Engine::EventPort<void()>& ItemStarted() { return _itemStarted; }

    bool HasStarted() const { return _hasStarted; }

    // Called by the scene object of the item.
    void SetStarted() {
        _hasStarted = true;
        _itemStarted.Raise();
    }

private:
    Engine::Event<void()> _itemStarted;
    bool _hasStarted = false;
};

}
