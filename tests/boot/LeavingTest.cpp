#include "activities/zones/ZoneIdentifier.h"
#include "avatar/screens/RotateView.h"
#include "boot/InWorldTest.h"
#include "content/items/HoldableItems.h"
#include "flow/rooms/RoomChangeService.h"
#include "physics/BoxCollider.h"
#include "session/features/ActivityFeature.h"
#include "session/features/EntityFeature.h"
#include "session/features/GestureFeature.h"
#include "store/screens/StoreHelper.h"
#include "things/menu/WorldInteractionMenu.h"
#include "ui/buttons/ScreenAccessButton.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/SlotComponent.h"
#include "world/entities/components/ViewComponent.h"
#include "world/items/GestureItem.h"
#include "world/items/ItemService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Store::ContentPassStore::StoreHelper;
using testing::IsEmpty;

namespace {

// A player who leaves the world at the moment in which he does something.
class LeavingTest : public InWorldTest {
protected:
    // Opens all screens to which the HUD has a button, one after the other.
    void OpenAllScreens() const {
        StoreHelper::ShowContentPassScreen(StoreHelper::Origin::Hud);
        for (const std::string& key : _screens)
            Screens().SendTrigger(ServiceLocator::Get<Main::ScreenRegistry>()->GetScreenConfig(key), {},
                Quenlow::ScreenFlow::WhenBusy::Enqueue);
    }

private:
    static std::vector<std::string> FindScreens() {
        std::vector<std::string> screens = {"PrivateServerScreen", "TerrainScreen"};
        for (const auto& button : FindAll<UI::ScreenAccessButton>())
            screens.push_back(button->_triggeredScreenKey);
        return screens;
    }

    const std::vector<std::string> _screens = FindScreens();
};

}

TEST_F(LeavingTest, ScreensMayOpenWhileTheBusLeavesOrTheConnectionEnds) {
    using namespace RoomChange;
    const Task<> ride = ServiceLocator::Get<RoomChangeService>()->ChangeRoom(RoomType::MAIN);
    OpenAllScreens();
    Await(ride, SecondsPerFrame);
    WaitForScreen("HUD");
    WaitForPlayer();
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());

    // The server may also be gone when the player reaches the place where a job is offered.
    const SceneNode& job = *Thing("WorkClothes").FindDescendant("Entry");
    Player().TeleportTo(job.Transform().ToWorld({0, 0.1f, -0.6f}), Axis::Forward).Forget();
    OpenAllScreens();
    Controller().Disconnect().Forget();
    WaitForScreen("Message");

    // The world stays until he has closed the message, and with it the bus.
    const SceneNode& doorway = Thing("Doorway");
    const Vector3 inside = doorway.Require<BoxCollider>().Center() - Axis::Up * 0.9f;
    Player().TeleportTo(doorway.Transform().ToWorld(inside), Axis::Forward).Forget();
    Turn(SecondsPerFrame, 10);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(LeavingTest, TheBusStaysWhileThePlayerIsOnHisWayToAnotherServer) {
    const auto lobby = ServiceLocator::Get<Connection::ILobby>();
    const Task<> visit = Controller().Connect(Await(lobby->Allocate(Controller().Session(), {}, {})));
    const SceneNode& doorway = Thing("Doorway");
    doorway.Require<Quenlow::Zimbary::Tools::ZoneIdentifier>().OnTriggerEntered(
        *Player().Root()->GetInChildren<Collider>());
    Await(visit, SecondsPerFrame);
    TurnUntil([this] { return TryToReachHud(); }, SecondsPerFrame);
    WaitForPlayer();
    const auto bench = ServiceLocator::Get<Entities::EntitySystem>()->Get(Entities::EntityId("bench-1-left"));
    EXPECT_TRUE(bench->GetComponent<Entities::Components::ViewComponent>()->Root) << "The things still work.";
}

TEST_F(LeavingTest, WhatTheFormerRoomSaysWhileTheBusLeavesDoesNotReachTheNextOne) {
    const SceneNode& doorway = Thing("Doorway");
    const Vector3 step = doorway.Get<BoxCollider>()->Center() * Vector3(1, 0, 1) + Axis::Up * 0.3f;
    const Entities::EntityId bench("bench-1-left");
    // The server answers only when he is on the bus.
    Servers.Locked([&](LocalServer::Rooms&) {
        const auto& connection = Controller().Connection();
        Player().Hold(AssetOf(Content::BuildCoffee).Id(),
            Player::LocalPlayerController::HoldableOriginType::HotBar, true);
        connection->Activity->SendChangeActivity(Server::DataStructures::ActivityId::Bartender);
        connection->Entity->SendSlotUpdate(bench, Player().Entity()->Id(), true, "");
        connection->Gesture->SendUseGesture(
            *ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem<Gestures::GestureItem>(200011));
        Player().TeleportTo(doorway.Transform().ToWorld(step), Axis::Forward).Forget();
        Turn(SecondsPerFrame, 15);
    });
    WaitForScreen("Loading");
    WaitForScreen("HUD");
    WaitForPlayer();
    Turn(SecondsPerFrame, 100);
    EXPECT_EQ(Held(), "");
    EXPECT_FALSE(Player().ActivityTracker()->Activity());
    EXPECT_EQ(Player().Entity()->GetComponent<Entities::Components::GestureComponent>()->CurrentGesture(), 0);
    const auto seat = ServiceLocator::Get<Entities::EntitySystem>()->Get(bench);
    EXPECT_FALSE(seat->GetComponent<Entities::Components::SlotComponent>()->Occupant());
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(LeavingTest, ThePlayerMayTapAndDragWhileTheWorldGoes) {
    using namespace RoomChange;
    PointerEvent finger;
    const auto world = FindAny<UI::WorldInteractionMenu>();
    const Task<> ride = ServiceLocator::Get<RoomChangeService>()->ChangeRoom(RoomType::MAIN);
    EXPECT_NO_THROW(world->OnPointerDown(finger));
    Await(ride, SecondsPerFrame);
    WaitForScreen("HUD");
    WaitForPlayer();

    Press("Wardrobe");
    WaitForScreen("Wardrobe");
    LoseConnection();
    Press("Continue");
    int presses = 0;
    TurnUntil(
        [&] {
            if (const auto figure = FindAny<Avatar::Screens::RotateView>())
                EXPECT_NO_THROW(figure->OnDrag(finger));
            if (const auto tab = Find(++presses % 2 == 0 ? "DressShoes" : "DressHair"))
                Click(*tab->Get<TweenButton>());
            return FrontScreen() == "Connection";
        },
        SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(LeavingTest, TheConnectionMayEndJustBeforeTheWorldStarts) {
    using namespace RoomChange;
    const Handle<SceneNode> former = FindNode("Fountain");
    ServiceLocator::Get<RoomChangeService>()->ChangeRoom(RoomType::MAIN).Forget();
    TurnUntil([&] { return !former && FindNode("Fountain"); }, SecondsPerFrame);
    Controller().Disconnect().Forget();
    WaitForScreen("Message");
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}
