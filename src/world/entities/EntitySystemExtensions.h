#pragma once

#include "world/entities/EntitySystem.h"
#include "world/items/HoldableItem.h"
#include "world/items/HouseItem.h"
#include "world/items/VehicleItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Creates the entities of one kind of item. There is one such service for houses and one for vehicles.
template <class Item>
class IItemSpawner {
public:
    virtual ~IItemSpawner() = default;
    // The task completes with none if the entity was removed meanwhile.
    virtual Engine::Task<Engine::Ref<EntityActor>> CreateItem(
        Engine::Ref<Item> item, Engine::Ref<EntitySystem> entities, EntityId entityId) = 0;
};

// Creates the scene objects of entities for which the server sends an item id.
class EntitySystemExtensions {
public:
    EntitySystemExtensions() = delete;

    // The task completes with the entity, or with none if it was removed meanwhile. It fails with
    // InvalidOperationError for an item that has no scene object.
    static Engine::Task<Engine::Ref<EntityActor>> CreateFromItem(
        Engine::Ref<EntitySystem> self, EntityId entityId, int itemId);

    // The same for a holdable item.
    static Engine::Task<Engine::Ref<EntityActor>> CreateHoldableItem(
        Engine::Ref<ItemSystem::Holdables::HoldableItem> item, Engine::Ref<EntitySystem> self,
        EntityId entityId);

    // Registers the entity at once, so that messages for it are kept. Then loads the template and creates a
    // copy of it with this name. The template is released when the entity is removed. Cancelling the token
    // makes the task fail, which removes the entity.
    static Engine::Task<Engine::Ref<EntityActor>> CreateFromTemplate(Engine::Ref<EntitySystem> self,
        EntityId entityId, AddressableExtras::AddressableAsset<Behaviours::EntityBehaviour> objectTemplate,
        EntitySystem::Components components, std::string name, Engine::CancellationToken token = {});
};

}
