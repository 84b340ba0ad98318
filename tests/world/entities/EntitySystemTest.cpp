/*
 * Checks the registry of entities and the dispatcher that hands messages to their actors frame by
 * frame. Many tests send numbered gestures to one id, advance frames with Turn and look at which
 * numbers have arrived in Handled. Register attaches the fixture's gesture component, so messages
 * can be sent before or after the entity has it. Other tests cover removal, tasks that wait for a
 * component, and slots.
 */
#include "world/entities/components/CameraSlotComponent.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/ModeComponent.h"
#include "world/entities/components/TransformComponent.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Entities;
using namespace Components;
using namespace Messages;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class EntitySystemTest : public WorldTest {
protected:
    EntitySystemTest() {
        _gestures->OnGestureChanged().Subscribe([this](int gesture) { Handled.push_back(gesture); });
    }

    void DispatchGesture(int gesture) { Entities->Dispatcher().Dispatch(Make<GestureMessage>(Ana, gesture)); }

    void Register() { Entities->RegisterEntity(Ana, EntitySystem::Components{_gestures}); }

    const EntityId Ana{"ana"};
    std::vector<int> Handled;

private:
    const Ref<GestureComponent> _gestures = Make<GestureComponent>();
};

TEST_F(EntitySystemTest, MessagesAreHandledInOrderAndOneAFrame) {
    Register();
    for (const int gesture : {1, 2, 3})
        DispatchGesture(gesture);
    // Dispatch only queues. The first Turn handles one message, and the two further frames handle
    // the other two.
    EXPECT_THAT(Handled, IsEmpty());
    Turn();
    EXPECT_THAT(Handled, ElementsAre(1));
    Turn(0, 2);
    EXPECT_THAT(Handled, ElementsAre(1, 2, 3));
}

TEST_F(EntitySystemTest, ConsecutivePositionsAreHandledInOneFrame) {
    const auto place = Make<TransformComponent>();
    Entities->RegisterEntity(Ana, EntitySystem::Components{place, Make<GestureComponent>()});
    std::vector<float> places;
    place->AnythingChanged().Subscribe([&](const Counted&) { places.push_back(place->Position().x); });
    const auto move = [&](float x) {
        Entities->Dispatcher().Dispatch(Make<TransformMessage>(
            false, Quenlow::Zimbary::Gameplay::Server::DataStructures::RemoteEntityState{Ana, {x, 0, 0}}));
    };
    // The five messages take three frames. The first handles the run 1, 2, 3, the second the
    // gesture that ends the run, and the third the move to 4. A position must not overtake a
    // message of another kind that was sent before it.
    move(1);
    move(2);
    move(3);
    DispatchGesture(1);
    move(4);
    Turn();
    // The listener sees each position of the run, so the messages are handled one by one and not
    // merged into the last.
    EXPECT_THAT(places, ElementsAre(1, 2, 3));
    Turn();
    EXPECT_THAT(places, ElementsAre(1, 2, 3));
    Turn();
    EXPECT_THAT(places, ElementsAre(1, 2, 3, 4));
}

TEST_F(EntitySystemTest, MessagesForAnUnknownEntityWaitForIt) {
    std::vector<std::string> pending;
    Entities->EntityAddedPending().Subscribe(
        [&](const Ref<EntityActor>& actor) { pending.push_back(actor->Id().ToString()); });
    DispatchGesture(1);
    DispatchGesture(2);
    Turn(0, 3);
    // Two messages wait for the same id, but the entity is announced as pending once.
    EXPECT_THAT(pending, ElementsAre("ana"));
    EXPECT_THAT(Handled, IsEmpty());

    Register();
    // Waiting did not use the messages up: after registration they are handled in the order in
    // which they were sent.
    Turn(0, 2);
    EXPECT_THAT(Handled, ElementsAre(1, 2));
}

TEST_F(EntitySystemTest, APausedDispatcherKeepsMessagesAndHandlesTheFirstOneWhenItResumes) {
    Register();
    Entities->Dispatcher().SetPaused(true);
    DispatchGesture(1);
    DispatchGesture(2);
    Turn(0, 3);
    EXPECT_THAT(Handled, IsEmpty());

    Entities->Dispatcher().SetPaused(false);
    // Resuming handles the first message at once, without a Turn. The second still has to wait for
    // the next frame.
    EXPECT_THAT(Handled, ElementsAre(1));
    Turn();
    EXPECT_THAT(Handled, ElementsAre(1, 2));
}

TEST_F(EntitySystemTest, APauseAlsoStopsActorsThatWaitForComponents) {
    DispatchGesture(1);
    // After this frame the message waits for the components and no longer for its turn.
    // Registering them during the pause must not set it free, only resuming does.
    Turn();
    Entities->Dispatcher().SetPaused(true);
    Register();
    Turn(0, 3);
    EXPECT_THAT(Handled, IsEmpty());
    Entities->Dispatcher().SetPaused(false);
    EXPECT_THAT(Handled, ElementsAre(1));
}

TEST_F(EntitySystemTest, AFailedMessageIsLoggedAndTheNextOneIsHandled) {
    Register();
    // The actor has a gesture component but none for modes, so this message fails. The gesture
    // behind it must still get through.
    Entities->Dispatcher().Dispatch(Make<ModeMessage>(Ana, 1));
    DispatchGesture(2);
    Turn(0, 2);
    EXPECT_THAT(Handled, ElementsAre(2));
    EXPECT_THAT(Logged(LogLevel::Exception),
        ElementsAre(HasSubstr(
            "[Entity ana] Error processing Quenlow.Zimbary.Gameplay.Entities.Messages.ModeMessage")));
}

TEST_F(EntitySystemTest, ARemovedEntityHandlesNoMessagesAndRaisesRemovedOnce) {
    Register();
    int removals = 0;
    const Ref<EntityActor> actor = Entities->Get(Ana);
    actor->Removed().Subscribe([&] { ++removals; });
    DispatchGesture(1);
    // The gesture is still queued here, and it is dropped with the entity. The second removal and
    // the Dispose find an actor that is already removed, so they raise nothing more.
    Entities->RemoveEntity(Ana);
    Entities->RemoveEntity(Ana);
    actor->Dispose();
    Turn(0, 3);
    EXPECT_THAT(Handled, IsEmpty());
    EXPECT_EQ(removals, 1);
    EXPECT_EQ(Logged(LogLevel::Info).back(), "[Entity ana] Removed from system");
    // Get throws for an unknown id, whereas TryGet gives null.
    EXPECT_THROW(Entities->Get(Ana), KeyNotFoundError);
}

TEST_F(EntitySystemTest, WaitingForAComponentEndsWhenTheEntityHasAny) {
    const Task<Ref<GestureComponent>> gestures = Entities->WaitForComponent<GestureComponent>(Ana);
    const Task<Ref<ModeComponent>> mode = Entities->WaitForComponent<ModeComponent>(Ana);
    Entities->RegisterEntity(Ana);
    Entities->RegisterEntity(Ana, EntitySystem::Components{});
    // Neither registration brought a component, and an empty list counts as none, so the tasks go
    // on waiting.
    EXPECT_FALSE(gestures.IsCompleted());
    Register();
    EXPECT_TRUE(gestures.Get());
    // The first components settle both tasks. The entity has no mode component among them, so this
    // task ends with null instead of waiting for a later one.
    EXPECT_FALSE(mode.Get());
    // Once the entity has components the answer is known, so the task is complete from the start.
    EXPECT_TRUE(Entities->WaitForComponent<GestureComponent>(Ana).IsCompleted());
}

TEST_F(EntitySystemTest, WaitingTasksContinueInTheirOrder) {
    std::vector<int> order;
    for (const int number : {1, 2, 3})
        Entities->WaitForComponent<GestureComponent>(Ana).Then([&order, number] { order.push_back(number); });
    // This one registration completes all three tasks, and their continuations run in the order in
    // which the tasks were requested.
    Register();
    EXPECT_THAT(order, ElementsAre(1, 2, 3));
}

TEST_F(EntitySystemTest, ACameraSlotIsASlot) {
    const Ref<EntityActor> seat = Entities->RegisterEntity(
        EntityId("seat"), EntitySystem::Components{Make<CameraSlotComponent>(nullptr, nullptr, nullptr)});
    const SlotMessage::Pair pair = SlotMessage::CreatePair(seat->Id(), Ana, true);
    // Only the message for the seat is dispatched. The other half of the pair is addressed to Ana
    // and is just inspected below.
    Entities->Dispatcher().Dispatch(pair.Slot);
    Turn();
    // The component was added as a camera slot and is found by the type SlotComponent, so the
    // lookup accepts derived types.
    EXPECT_EQ(seat->GetComponent<SlotComponent>()->Occupant(), Ana);
    EXPECT_EQ(pair.Occupy->Subject(), Ana);
    EXPECT_EQ(pair.Occupy->Vessel, seat->Id());
}
