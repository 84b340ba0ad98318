/*
 * Checks how a scene object and its entity are tied together: made from a template, registered,
 * and removed from either side. BuildHouse makes a house with a second entity nested in it, and
 * MakeHouse waits until the instantiation is done. Tests that need the time in between pause the
 * dispatcher, act, and resume it before they wait for the task.
 */
#include "world/entities/behaviours/EntityBehaviour.h"
#include "engine/scene/Scene.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/components/ViewComponent.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Entities;
using namespace Behaviours;
using namespace Components;

namespace {

// A part that adds a lock and records whether Initialize found it.
class Door final : public Component, public IEntityPartController {
public:
    bool _isSetUp = false;

    std::vector<Ref<AEntityComponent>> Construct(const EntityId&) override {
        return {Make<LockableComponent>(true)};
    }

    void Initialize(EntityActor& actor) override {
        _isSetUp = actor.GetComponent<LockableComponent>() != nullptr;
    }
};

void BuildHouse(SceneNode& root) {
    root.SetName("House");
    root.Add<EntityBehaviour>();
    // Entrance has no EntityBehaviour, so its Door counts as a part of the house. Annex has its
    // own, so the Door there belongs to the nested entity.
    root.AddChild("Entrance").Add<Door>();
    SceneNode& annex = root.AddChild("Annex");
    annex.Add<EntityBehaviour>()._id = "annex";
    annex.Add<Door>();
}

}

class EntityBehaviourTest : public WorldTest {
protected:
    // Makes the house with this entity id.
    EntityBehaviour::Instance MakeHouse(const std::string& id) {
        return Await(TemplateOf<EntityBehaviour>(BuildHouse)
                .Instantiate(EntityId(id), {Make<LockableComponent>(false)}));
    }
};

TEST_F(EntityBehaviourTest, AnEntityIsMadeOfItsOwnPartsOnly) {
    const auto [actor, house] = MakeHouse("house");
    ASSERT_TRUE(actor);
    EXPECT_TRUE(actor->Initialized);
    EXPECT_EQ(actor->Components().size(), 2u) << "a view, and one lock: the part's";
    // MakeHouse passes a lock with false and the Door constructs one with true, so true shows
    // which of the two was kept.
    EXPECT_TRUE(actor->GetComponent<LockableComponent>()->Lock());
    EXPECT_EQ(actor->GetComponent<ViewComponent>()->Root.Get(), &house->Node());
    // The nested entity's id is joined to that of the outer one: "house" and "annex" give
    // "house_annex".
    EXPECT_TRUE(Entities->TryGet(EntityId("house_annex")));
    EXPECT_FALSE(Await(house->Register(EntityId("other"))).Actor) << "it is an entity already";
    EXPECT_EQ(house->Id(), EntityId("house"));
}

TEST_F(EntityBehaviourTest, AnObjectOfTheSceneRegistersItselfWithAGeneratedId) {
    auto& behaviour = NewNode("Lamp").Add<EntityBehaviour>();
    auto& other = NewNode("Seat").Add<EntityBehaviour>();
    // Registration happens in a later frame and not in Add, so the flag still takes effect when it
    // is set here.
    other._manualRegister = true;
    Turn(0, 2);
    EXPECT_EQ(behaviour._id.size(), 36u);
    EXPECT_TRUE(Entities->TryGet(behaviour.Id()));
    EXPECT_TRUE(other._id.empty());
}

TEST_F(EntityBehaviourTest, AnEntityAndItsObjectAreRemovedTogether) {
    const auto [actor, house] = MakeHouse("house");
    Entities->RemoveEntity(actor->Id());
    Turn();
    // The handle tests false once its object has been destroyed.
    EXPECT_FALSE(house);

    const auto [second, secondHouse] = MakeHouse("house");
    Destroy(secondHouse->Node());
    Turn();
    EXPECT_FALSE(Entities->TryGet(EntityId("house")));
}

TEST_F(EntityBehaviourTest, AnObjectOfAnEarlierConnectionRemovesNoEntity) {
    Entities->SetConnection(1);
    const auto [actor, house] = MakeHouse("house");
    // The house was made under connection 1. Destroying it under connection 2 must leave the
    // entity alone, whereas in the test above, with no change of connection, the entity goes too.
    Entities->SetConnection(2);
    Destroy(house->Node());
    Turn();
    EXPECT_EQ(Entities->TryGet(EntityId("house")), actor);
}

TEST_F(EntityBehaviourTest, AnObjectDoesNotRemoveANewerEntityWithItsId) {
    const auto [actor, house] = MakeHouse("house");
    Entities->RemoveEntity(actor->Id());
    // The object is only destroyed at the end of the frame.
    const Ref<EntityActor> newer = Entities->RegisterEntity(actor->Id());
    Turn();
    EXPECT_FALSE(house);
    // Both actors have the same id, so a removal by id alone would take out the newer one when the
    // old object goes.
    EXPECT_EQ(Entities->TryGet(actor->Id()), newer);
}

TEST_F(EntityBehaviourTest, RemovingAnEntityAlsoRemovesItsWaitingObject) {
    Entities->Dispatcher().SetPaused(true);
    const auto making = TemplateOf<EntityBehaviour>(BuildHouse).Instantiate(EntityId("house"), {});
    // The object is already in the scene after these frames, but the pause keeps the task from
    // completing.
    Turn(0, 2);
    const Handle<SceneNode> house = FindNode("House");
    ASSERT_TRUE(house);
    Entities->RemoveAllEntities();
    Entities->Dispatcher().SetPaused(false);
    EXPECT_FALSE(Await(making).Actor);
    Turn();
    EXPECT_FALSE(house);
}

TEST_F(EntityBehaviourTest, AMessageThatHasWaitedMayRemoveTheEntity) {
    Entities->Dispatcher().SetPaused(true);
    const auto making = TemplateOf<EntityBehaviour>(BuildHouse).Instantiate(EntityId("house"), {});
    const Ref<EntityActor> actor = Entities->TryGet(EntityId("house"));
    // No components were passed to Instantiate, so this lock comes from the Door: the parts have
    // added theirs before the task completes.
    actor->GetComponent<LockableComponent>()->LockChanged().Subscribe(
        [&](bool) { Entities->RemoveEntity(actor); });
    // The Door's lock starts as true, so false is a change and fires the listener. That happens
    // only after the pause, and the entity is then removed while its own message is being handled.
    // The task must end without an actor, and the object must go as well.
    actor->Enqueue(Make<Messages::LockableMessage>(actor->Id(), false));
    Turn(0, 3);
    ASSERT_TRUE(FindNode("House"));
    Entities->Dispatcher().SetPaused(false);
    EXPECT_FALSE(Await(making).Actor);
    Turn();
    EXPECT_FALSE(FindNode("House"));
}
