#pragma once

#include "world/entities/EntitySystem.h"
#include "world/items/HoldableItem.h"
#include "world/items/HouseItem.h"
#include "world/items/VehicleItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Makes the entities of one kind of item. A service for each: of houses, and of vehicles.
template <class Item>
class IItemSpawner {
public:
    virtual ~IItemSpawner() = default;
    // None if the entity has been removed meanwhile.
    virtual Engine::Task<Engine::Ref<EntityActor>> CreateItem(
        Engine::Ref<Item> item, Engine::Ref<EntitySystem> entities, EntityId entityId) = 0;
};

// Makes the scene objects of entities that the server knows by their items.
class EntitySystemExtensions {
public:
    EntitySystemExtensions() = delete;

    // Ends with the entity, or with none if it has been removed meanwhile. Fails with InvalidOperationError
    // for an item that nothing can be made of.
    static Engine::Task<Engine::Ref<EntityActor>> CreateFromItem(
        Engine::Ref<EntitySystem> self, EntityId entityId, int itemId);

    // The same for a thing to hold.
    static Engine::Task<Engine::Ref<EntityActor>> CreateHoldableItem(
        Engine::Ref<ItemSystem::Holdables::HoldableItem> item, Engine::Ref<EntitySystem> self,
        EntityId entityId);

    // Makes the entity known at once, so that messages for it wait, then loads the template and puts a copy
    // of it into the world under this name. The template is released with the entity. A cancelled token ends
    // it with a failure, which removes the entity.
    static Engine::Task<Engine::Ref<EntityActor>> CreateFromTemplate(Engine::Ref<EntitySystem> self,
        EntityId entityId, AddressableExtras::AddressableAsset<Behaviours::EntityBehaviour> objectTemplate,
        EntitySystem::Components components, std::string name, Engine::CancellationToken token = {});
};

}
