#include "protocol/entity.pb.h"
#include "things/slots/InteractableSlotController.h"
#include "things/slots/SlotBehaviours.h"
#include "things/ThingsTest.h"
#include "world/entities/components/NameplateComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace SlotSystem;

namespace {

class SlotsTest : public ThingsTest {
protected:
    // Makes an inactive chair. Players who leave it stand two units to its right.
    SlotController& AddChair(const std::string& id) {
        SceneNode& node = AddThing(id, {5, 0, 0});
        SceneNode& beside = node.AddChild("Beside");
        beside.Transform().SetLocalPosition({2, 0, 0});
        auto& chair = node.Add<SlotController>();
        chair._entity = node.Get<Entities::Behaviours::EntityBehaviour>();
        chair._command = Tap;
        chair._safeRespawn = beside.Transform();
        return chair;
    }

    void Seat(const Other& other, const SlotController& chair, bool isSeated) {
        Server::Generated::UpdateEntitySlotRequest request;
        request.set_entityid(chair.Id().ToString());
        request.set_placeable(other.Entity.ToString());
        request.set_occupying(isSeated);
        other.Send("seu", request);
        TurnUntil([&] { return chair.IsOccupied() == isSeated; });
        Turn(Frame, 3);
    }
};

}

TEST_F(SlotsTest, APlayerSitsDownOnceTheServerConfirmsIt) {
    auto& player = Enter();
    SlotController& chair = AddChair("chair");
    auto& holding = chair.Node().Add<SlotHoldableBehaviour>();
    holding._itemToHold = Cup->Id();
    holding._destroyOnLeaveSlot = true;
    auto& lighting = chair.Node().Add<SlotToggleVisibilityBehaviour>();
    SceneNode& light = NewNode("Light");
    light.SetActive(false);
    lighting._turnOnWhenOccupied = {light};
    chair.Node().SetActive(true);
    Turn();
    Use(chair);
    EXPECT_TRUE(chair.IsOccupied());
    EXPECT_EQ(player.Root()->Parent(), &chair.Node());
    EXPECT_TRUE(light.IsActive());
    TurnUntil([this] { return Held() == "Cup"; });
    Turn(Frame, 60);

    chair.Dispose();
    EXPECT_FALSE(chair.IsOccupied());
    EXPECT_FALSE(light.IsActive());
    EXPECT_EQ(player.Root()->Parent(), nullptr);
    EXPECT_NEAR(player.Root()->Transform().Position().x, 7, 0.01f);
    TurnUntil([this] { return Held().empty(); });
}

TEST_F(SlotsTest, ACupThatArrivesAfterThePlayerHasGotUpIsRemoved) {
    Enter();
    SlotController& chair = AddChair("chair");
    auto& holding = chair.Node().Add<SlotHoldableBehaviour>();
    holding._itemToHold = Cup->Id();
    holding._destroyOnLeaveSlot = true;
    chair.Node().SetActive(true);
    Turn();
    chair.Sit();
    TurnUntil([&] { return chair.IsOccupied(); });
    // He sits for longer than the server usually needs.
    Turn(11);
    chair.Dispose();
    EXPECT_EQ(Held(), "");
    WaitUntilThingIsTakenBack();
    EXPECT_EQ(Held(), "");
}

TEST_F(SlotsTest, APlayerWhoGetsUpCanTakeOtherThingsEvenIfTheSeatsItemNeverCame) {
    auto& player = Enter();
    SlotController& chair = AddChair("chair");
    auto& holding = chair.Node().Add<SlotHoldableBehaviour>();
    holding._itemToHold = 77; // no such item
    holding._destroyOnLeaveSlot = true;
    chair.Node().SetActive(true);
    Turn();
    Use(chair);
    DestroyNow(*chair.Get<SlotHoldableBehaviour>());
    player.Hold(Mug->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
    TurnUntil([this] { return Held() == "Mug"; });
    chair.Dispose();
    Settle();
    EXPECT_EQ(Held(), "Mug");
}

TEST_F(SlotsTest, NewcomersDoNotSeeHiddenPlayers) {
    const Other other = Join("other");
    Server::Generated::UpdateEntitySlotRequest request;
    request.set_entityid("barrel");
    request.set_placeable(other.Entity.ToString());
    request.set_occupying(true);
    other.Send("seu", request);
    SlotController& barrel = AddChair("barrel");
    barrel.Node().Add<SlotCharacterViewModifier>()._hideRenderer = true;
    barrel.Node().SetActive(true);
    Enter();
    const auto view = Meet(other).CharacterView();
    TurnUntil([&] { return barrel.IsOccupied() && view->IsDressed(); });
    const auto body = view->GetInChildren<SkinnedMeshRenderer>(Inactive::Included);
    EXPECT_FALSE(body->Node().IsActive());
    Seat(other, barrel, false);
    EXPECT_TRUE(body->Node().IsActive());
}

TEST_F(SlotsTest, APlayerHiddenByASeatIsVisibleAfterwards) {
    Enter();
    SlotController& barrel = AddChair("barrel");
    barrel.Node().Add<SlotCharacterViewModifier>()._hideRenderer = true;
    barrel.Node().SetActive(true);
    const Other other = Join("other");
    auto& player = Meet(other);
    const auto body = player.CharacterView()->Node().GetInChildren<SkinnedMeshRenderer>(Inactive::Included);
    Turn();
    Seat(other, barrel, true);
    EXPECT_FALSE(body->Node().IsActive());
    Seat(other, barrel, false);
    EXPECT_TRUE(body->Node().IsActive());

    Seat(other, barrel, true);
    barrel.Dispose();
    EXPECT_TRUE(body->Node().IsActive());
    EXPECT_NEAR(player.Root()->Transform().Position().x, 7, 0.01f);
    Seat(other, barrel, false);
    Settle();
    Seat(other, barrel, true);
    DestroyNow(*barrel.Get<SlotCharacterViewModifier>());
    EXPECT_TRUE(body->Node().IsActive()) << "the seat's behaviour was destroyed";
    barrel.Dispose();
    DestroyNow(barrel.Node());
    EXPECT_TRUE(player.Root()) << "he is not destroyed with his seat";
}

TEST_F(SlotsTest, TheIdOfASeatInAHouseBeginsWithTheHousesId) {
    Enter();
    SlotController& chair = AddChair("s7");
    chair._entity->_manualRegister = true;
    chair.Node().SetActive(true);
    chair.SetOwner("h1");
    chair.RegisterEntity("h1");
    EXPECT_EQ(chair.Id().ToString(), "h1s7");
    EXPECT_TRUE(Entities->TryGet(EntityId("h1s7")));
}

TEST_F(SlotsTest, ASpotIsCreatedOnceForTheLocalPlayer) {
    std::atomic<int> requests = 0;
    Server.On("cie", [&](const LocalServer::ReceivedEvent&) { ++requests; });
    LogIn();
    SceneNode& node = AddThing("dirt", {5, 0, 0});
    auto& spot = node.Add<Entities::Behaviours::InteractableSlotController>();
    spot._command = Tap;
    node.SetActive(true);
    Turn();
    Meet(Join("other"));
    AddSpawnPoint();
    const auto player = Await(Players->WaitForLocalPlayer());
    Settle();
    EXPECT_EQ(requests, 1);
    Use(spot);
    TurnUntil([&] { return player->Root()->Parent() == &node; });
}
