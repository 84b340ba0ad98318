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

    // Raised when what it made stands there.
    Engine::EventPort<void()>& ItemStarted() { return _itemStarted; }

    bool HasStarted() const { return _hasStarted; }

    // For what it made.
    void SetStarted() {
        _hasStarted = true;
        _itemStarted.Raise();
    }

private:
    Engine::Event<void()> _itemStarted;
    bool _hasStarted = false;
};

}
