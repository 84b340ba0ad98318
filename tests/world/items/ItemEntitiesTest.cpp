/*
 * Checks how an entity is created from an item id: the item is looked up, its object is made from
 * a template, and the task ends with the actor. The fixture starts the loading queue's pump and
 * registers the queue and the items with the service locator before a test calls Create. The tests
 * then send messages, announce the entity again or remove it while the creation is still running.
 */
#include "assets/AddressableLoadQueue.h"
#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "engine/scene/Scene.h"
#include "world/entities/components/HoldableComponent.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/EntitySystemExtensions.h"
#include "world/items/ItemService.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow;
using namespace Zimbary::Gameplay;
using namespace Entities;
using namespace ItemSystem;

namespace {

void BuildGuitar(SceneNode& root) {
    root.SetName("Guitar");
    // Without this the object would register itself under a generated id, and not under the one
    // given to Create.
    root.Add<Behaviours::EntityBehaviour>()._manualRegister = true;
}

// With no EntityBehaviour on its root, this template cannot become an entity.
void BuildNothing(SceneNode&) {}

Ref<Holdables::HoldableItem> MakeHoldable(int id, BuildFunction build) {
    const auto item = Make<Holdables::HoldableItem>();
    item->_id = id;
    item->ObjectTemplate = {build};
    return item;
}

}

class ItemEntitiesTest : public WorldTest {
protected:
    ItemEntitiesTest() {
        const auto queue = Make<AddressableExtras::AddressableLoadQueue>(
            Make<AddressableExtras::Rules::SmoothFramerateScalingRule>(10, 30, 5, 20));
        // The member keeps the pump alive for as long as the test runs.
        _pump = Make<AddressableExtras::AssetQueuePump>(queue);
        _pump->Start();
        Utils::ServiceLocator::Add(queue);
        // The global id of a holdable is its own id plus 100'000, so these are 100'001 and
        // 100'002. The avatar item keeps its default id and is found as 0.
        Utils::ServiceLocator::Add(Make<ItemService>(std::vector<ItemList>{
            {MakeHoldable(1, BuildGuitar), MakeHoldable(2, BuildNothing), Make<Avatar::AvatarItem>()}}));
    }

    Task<Ref<EntityActor>> Create(int item) {
        return EntitySystemExtensions::CreateFromItem(Entities, EntityId("thing"), item);
    }

private:
    Ref<AddressableExtras::AssetQueuePump> _pump;
};

TEST_F(ItemEntitiesTest, MessagesWaitForTheObject) {
    const auto making = Create(100'001);
    // The object does not exist yet, so the position has to be kept until the transform component
    // can take it.
    Entities->Dispatcher().Dispatch(Make<Messages::TransformMessage>(
        false, Server::DataStructures::RemoteEntityState{EntityId("thing"), {1, 2, 3}}));
    const Ref<EntityActor> actor = Await(making, 0.02);
    Turn();
    EXPECT_EQ(actor->GetComponent<Components::TransformComponent>()->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(actor->GetComponent<Components::HoldableComponent>()->Item->Id(), 100'001);
    EXPECT_TRUE(FindNode("Item ItemId=100001 thing"));
    Entities->RemoveEntity(actor->Id());
    Turn();
    EXPECT_FALSE(FindNode("Item ItemId=100001 thing"));
}

TEST_F(ItemEntitiesTest, AnEntityAnnouncedTwiceIsMadeOnce) {
    const auto first = Create(100'001);
    const auto second = Create(100'001);
    Await(first, 0.02);
    Await(second, 0.02);
    // This destroys one object. Had the second announcement made another, the search below would
    // still find it.
    DestroyNow(*FindNode("Item ItemId=100001 thing"));
    EXPECT_FALSE(FindNode("Item ItemId=100001 thing"));
}

TEST_F(ItemEntitiesTest, AnEntityRemovedWhileItLoadsStaysRemoved) {
    const auto making = Create(100'001);
    Turn();
    Entities->RemoveEntity(EntityId("thing"));
    // The id is taken again before the loading ends. The old creation must return null and must
    // not attach its components to the new entity.
    const Ref<EntityActor> newer = Entities->RegisterEntity(EntityId("thing"));
    EXPECT_FALSE(Await(making, 0.02));
    EXPECT_EQ(Entities->TryGet(EntityId("thing")), newer);
    EXPECT_TRUE(newer->Components().empty());
}

TEST_F(ItemEntitiesTest, AFailedCreationLeavesNoEntity) {
    // The attempts fail at different points: 5 is no item, 0 is an item without an object, and
    // 100'002 has a template that lacks the behaviour. They share one id, so the last check would
    // find an entity that the final attempt left behind.
    EXPECT_THROW(Await(Create(5)), InvalidOperationError);
    EXPECT_THROW(Await(Create(0)), InvalidOperationError) << "clothes have no object";
    EXPECT_THROW(Await(Create(100'002), 0.02), Error) << "its template is no entity";
    EXPECT_FALSE(Entities->TryGet(EntityId("thing")));
}
