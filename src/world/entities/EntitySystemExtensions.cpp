#include "world/entities/EntitySystemExtensions.h"

#include "assets/AddressableExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "world/entities/components/HoldableComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/TransformComponent.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

using namespace Engine;
using namespace ItemSystem;
using namespace Components;
using AddressableExtras::AddressableAsset;
using AddressableExtras::AddressableExtensions;
using AddressableExtras::AddressableLoadQueue;
using AddressableExtras::LoadedAsset;
using Behaviours::EntityBehaviour;
using Holdables::HoldableItem;
using Utils::ServiceLocator;

namespace {

// Creates the entity through the spawner for Item, if the item is one.
template <class Item>
std::optional<Task<Ref<EntityActor>>> TryCreate(
    const Ref<AItem>& item, const Ref<EntitySystem>& self, const EntityId& entityId) {
    if (auto* own = dynamic_cast<Item*>(item.Get()))
        return ServiceLocator::Get<IItemSpawner<Item>>()->CreateItem(Ref(own), self, entityId);
    return {};
}

}

Task<Ref<EntityActor>> EntitySystemExtensions::CreateFromItem(
    Ref<EntitySystem> self, EntityId entityId, int itemId) {
    const Ref<AItem> item = ServiceLocator::Get<ItemService>()->TryGetItem(itemId);
    if (!item)
        throw InvalidOperationError(
            Format("Attempted to instantiate entity {0} from unknown item {1}", entityId, itemId));
    if (auto* holdable = dynamic_cast<HoldableItem*>(item.Get()))
        co_return co_await CreateHoldableItem(Ref(holdable), self, entityId);
    if (const auto house = TryCreate<Houses::HouseItem>(item, self, entityId))
        co_return co_await *house;
    if (const auto vehicle = TryCreate<Vehicles::VehicleItem>(item, self, entityId))
        co_return co_await *vehicle;
    throw InvalidOperationError(Format("item {0} not from spawnable ", itemId));
}

Task<Ref<EntityActor>> EntitySystemExtensions::CreateHoldableItem(
    Ref<HoldableItem> item, Ref<EntitySystem> self, EntityId entityId) {
    return CreateFromTemplate(self, entityId, item->ObjectTemplate,
        {Make<HoldableComponent>(item), Make<TransformComponent>(), Make<OccupantComponent>()},
        Format("Item ItemId={0} {1}", item->Id(), entityId));
}

Task<Ref<EntityActor>> EntitySystemExtensions::CreateFromTemplate(Ref<EntitySystem> self, EntityId entityId,
    AddressableAsset<EntityBehaviour> objectTemplate, EntitySystem::Components components, std::string name,
    CancellationToken token) {
    const auto queue = ServiceLocator::Get<AddressableLoadQueue>();
    const Ref<EntityActor> registered = self->RegisterEntity(entityId);
    // The entity may have been removed meanwhile, or announced twice.
    const auto isWanted = [&] {
        return self->TryGet(entityId) == registered && registered->Components().empty();
    };
    co_await self->WaitUntilReady();
    if (!isWanted())
        co_return nullptr;
    LoadedAsset<EntityBehaviour> loaded;
    std::exception_ptr failure;
    try {
        token.ThrowIfCancelled();
        loaded = co_await AddressableExtensions::Load(*queue, entityId, objectTemplate, token);
        if (isWanted()) {
            const auto [actor, object] =
                co_await loaded.Value()->Instantiate(entityId, std::move(components));
            if (actor) {
                object->Node().SetName(name);
                actor->Removed().Subscribe([loaded] { loaded.Dispose(); });
                co_return actor;
            }
        }
    } catch (...) {
        failure = std::current_exception();
    }
    loaded.Dispose();
    if (!failure)
        co_return nullptr;
    self->RemoveEntity(registered);
    std::rethrow_exception(failure);
}

}
