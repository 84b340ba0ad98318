#include "boot/InWorldTest.h"
#include "content/hud/MapPicture.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/VehicleItems.h"
#include "engine/device/Files.h"
#include "engine/graphics/Graphics.h"
#include "player/click/IWorldClick.h"
#include "protocol/entity.pb.h"
#include "session/features/HouseFeature.h"
#include "session/features/VehicleFeature.h"
#include "store/cells/ItemCellView.h"
#include "things/houses/House.h"
#include "things/houses/HouseLock.h"
#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "things/houses/OutsideEntityTracker.h"
#include "things/switches/CommandBasedToggle.h"
#include "things/vehicles/Vehicle.h"
#include "ui/toasts/ToastView.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/ItemComponent.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/components/ViewComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::EntityActor;
using InputSystem::WorldClick::Data::IWorldClick;
using InputSystem::WorldClick::Data::IWorldClickInfo;
using Quenlow::Zimbary::Gameplay::House::HouseLock;
using Quenlow::Zimbary::Gameplay::House::HouseService;
using Quenlow::Zimbary::Gameplay::House::LandPlot;
using Quenlow::Zimbary::Gameplay::House::OutsideEntityTracker;

namespace {

// A player who builds houses and uses them.
class HouseLifeTest : public InWorldTest {
protected:
    HouseLifeTest() { WaitForNextHouse(); }

    static HouseService& Houses() { return *ServiceLocator::Get<HouseService>(); }

    // Players cannot build in the first seconds, nor soon after their last house.
    void WaitForNextHouse() { Turn(1, 20); }

    static LandPlot& Plot(std::size_t number) { return *Houses().Terrains().at(number); }

    // The player's own house, once there is one on a plot.
    Ref<EntityActor> House() {
        TurnUntil([] { return Houses().LocalPlayerHasHouse() && Houses().GetLocalUserTerrain(); }, 0.05);
        Turn(0.1, 10);
        return ServiceLocator::Get<Entities::EntitySystem>()->Get(Houses().GetLocalPlayerHouseId());
    }

    static SceneNode& ObjectOf(const EntityActor& house) {
        return *house.GetComponent<Entities::Components::ViewComponent>()->Root;
    }

    static bool IsLocked(const EntityActor& house) {
        return house.GetComponent<Entities::Components::LockableComponent>()->Lock();
    }

    // Locks the player's house, or opens it.
    void SetLocked(const EntityActor& house, bool isLocked) {
        if (IsLocked(house) == isLocked)
            return;
        Houses().LockHouse();
        TurnUntil([&] { return IsLocked(house) == isLocked; }, SecondsPerFrame);
    }

    // Builds a house, and locks it.
    Ref<EntityActor> LockedHouse(const ItemSystem::Houses::HouseItem& item) {
        Controller().Connection()->Housing->SendSpawnHouse(Color32(255, 0, 0), item.Id(), Plot(4).SlotId());
        const Ref<EntityActor> house = House();
        SetLocked(*house, true);
        return house;
    }

    // Whether the local player is in the rooms of this house.
    static bool IsInside(const EntityActor& house) {
        return ObjectOf(house).GetInChildren<OutsideEntityTracker>()->LocalPlayerIsInside();
    }

    // Calls a car to a place in this frame.
    Vehicle::Vehicle& CarAt(const Transform& frame, const Vector3& place, std::size_t model = 0) {
        Controller().Connection()->Vehicle->SendSpawnVehicle(Color32(255, 0, 0),
            AssetOf(Content::BuildVehicleItems).Items.at(model)->Id(), frame.ToWorld(place), frame.Euler());
        TurnUntil([] { return static_cast<bool>(FindAny<Vehicle::Vehicle>()); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 20);
        return *FindAny<Vehicle::Vehicle>();
    }

    // Taps the list's first house.
    void ChooseHouse() {
        const auto list = FindAny<ItemSystem::ItemScrollView>();
        TurnUntil([&] { return !list->Listing().empty(); }, SecondsPerFrame);
        Click(*list->Listing().front());
        Turn(SecondsPerFrame, 5);
    }
};

}

TEST_F(HouseLifeTest, APlayerBuildsLocksAndReplacesHisHouse) {
    const LandPlot& plot = Plot(2);
    const SceneNode& sign = plot._construction->Node();
    StandBefore(sign, {0, 0, -2.5f});
    Tap(sign.Transform().ToWorld({0, 1.2f, 0}));
    WaitForScreen("Houses");
    EXPECT_FALSE(CanPress("Build"));
    ChooseHouse();
    Press("Build");
    WaitForScreen("HUD");
    const Ref<EntityActor> house = House();
    EXPECT_EQ(ObjectOf(*house).Parent(), &plot._slot->Node());
    EXPECT_FALSE(sign.IsActive());

    const SceneNode& keys = *ObjectOf(*house).FindDescendant("KeyBox");
    StandBefore(keys, {0, -1.3f, -1.4f});
    Tap(keys.Transform().Position());
    TurnUntil([&] { return IsLocked(*house); }, 0.05);
    // The locked door still lets him out, if he stands before it.
    const SceneNode& door = *ObjectOf(*house).FindDescendant("Door");
    const auto tapDoorFrom = [&](float distance) {
        StandBefore(door, {0.5f, 0.05f, distance});
        Tap(door.Transform().ToWorld({0.5f, 1, 0}));
    };
    const Transform& exit = ObjectOf(*house).FindDescendant("Exit")->Transform();
    const auto isOut = [&] {
        return Distance(Player().Root()->Transform().Position(), exit.Position()) < 0.3f;
    };
    tapDoorFrom(4);
    EXPECT_FALSE(isOut());
    EXPECT_TRUE(std::ranges::any_of(FindAll<ToastSystem::ToastView>(),
        [](const auto& toast) { return toast->_messageText->Text() == "This house is locked!"; }));
    tapDoorFrom(1.5f);
    TurnUntil(isOut, SecondsPerFrame);

    // A new house replaces the old one, wherever the player chooses it. Players inside are moved out.
    Press("Houses");
    WaitForScreen("Houses");
    // The first house is the present one, and no longer chosen after a tap.
    ChooseHouse();
    EXPECT_FALSE(CanPress("Build"));
    TurnUntil(
        [] {
            const bool isWaiting = static_cast<bool>(Find("Cooldown"));
            EXPECT_TRUE(!isWaiting || !TextOf("Cooldown", "Time").empty());
            return !isWaiting;
        },
        0.1);
    EXPECT_TRUE(CanPress("Build"));
    ChooseHouse();
    Press("Build");
    WaitForScreen("Message");
    Press("Continue");
    WaitForScreen("HUD");
    const Ref<EntityActor> second = House();
    EXPECT_NE(second, house);
    EXPECT_EQ(ObjectOf(*second).Parent(), &plot._slot->Node());

    // The camera shows one plot after the other, and the player can go to the one that it shows.
    Press("Houses");
    WaitForScreen("Houses");
    Press("Plots");
    WaitForScreen("Plots");
    EXPECT_EQ(TextOf("Plot", "Vacancy"), "Free");
    Press("PreviousPlot");
    Press("NextPlot");
    Press("NextPlot");
    Press("NextPlot");
    EXPECT_EQ(TextOf("Owner", "Name"), "Robin");
    Press("Go");
    WaitForScreen("HUD");
    Turn(SecondsPerFrame, 50);
    EXPECT_LT(Distance(Player().Root()->Transform().Position(), plot.TeleportPivot()->Position()), 0.5f);

    // He is also asked before he builds on another plot.
    WaitForNextHouse();
    const SceneNode& other = Plot(4)._construction->Node();
    StandBefore(other, {0, 0, -2.5f});
    Tap(other.Transform().ToWorld({0, 1.2f, 0}));
    WaitForScreen("Houses");
    ChooseHouse();
    Press("Build");
    TurnUntil([] { return Find("Continue") != nullptr; }, SecondsPerFrame);
    PressNow(*Find("Continue"));
    WaitForScreen("HUD");
    EXPECT_EQ(ObjectOf(*House()).Parent(), &Plot(4)._slot->Node());
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(HouseLifeTest, APlayerIsToldIfSomebodyElseHasTakenThePlotWhileHeChose) {
    const SceneNode& sign = Plot(2)._construction->Node();
    StandBefore(sign, {0, 0, -2.5f});
    Tap(sign.Transform().ToWorld({0, 1.2f, 0}));
    WaitForScreen("Houses");
    ChooseHouse();
    const OtherPlayer ana = MakeOther("Ana");
    Server::Generated::CreateHouseRequest request;
    request.set_itemid(AssetOf(Content::BuildCottageItem).Id());
    request.set_slotid(Plot(2).SlotId().ToString());
    ana.Server->SendRoomMessage("chouse", BytesOf(request.SerializeAsString()), Server::Delivery::Reliable);
    TurnUntil([] { return Houses().GetOwnerOfTerrain(Plot(2).SlotId()) != nullptr; }, SecondsPerFrame);
    Press("Build");
    TurnUntil(
        [] {
            return std::ranges::any_of(FindAll<ToastSystem::ToastView>(),
                [](const auto& toast) { return toast->_messageText->Text() == "This place is taken"; });
        },
        SecondsPerFrame);
    WaitForScreen("HUD");
    EXPECT_FALSE(Houses().LocalPlayerHasHouse());
}

TEST_F(HouseLifeTest, NobodySitsDownInALockedHouseThroughItsWall) {
    const Ref<EntityActor> house = LockedHouse(AssetOf(Content::BuildTownHouseItem));
    // A chair behind the front window.
    const auto chair = ObjectOf(*house).Get<Quenlow::Zimbary::Gameplay::House::House>()->_slots.front();
    const auto tapFromOutside = [&] {
        const Vector3 place = ObjectOf(*house).Transform().ToLocal(chair->Transform().Position());
        StandBefore(ObjectOf(*house), {place.x, 0, place.z - 2.3f});
        Tap(chair->Transform().Position());
        Turn(SecondsPerFrame, 20);
    };
    tapFromOutside();
    EXPECT_FALSE(chair->IsOccupied());
    Houses().LockHouse();
    TurnUntil([&] { return !IsLocked(*house); }, SecondsPerFrame);
    tapFromOutside();
    EXPECT_TRUE(chair->IsOccupied());
    // Whoever sits there is inside, also if the house is locked now.
    Houses().LockHouse();
    TurnUntil([&] { return IsLocked(*house); }, SecondsPerFrame);
    EXPECT_TRUE(ObjectOf(*house).Get<HouseLock>()->GetStatus(*chair).IsValid());
}

TEST_F(HouseLifeTest, NobodyGetsOutOfACarIntoALockedHouse) {
    const Ref<EntityActor> house = LockedHouse(AssetOf(Content::BuildTownHouseItem));
    // It stands beside the wall. One of its two seats is on that side.
    const Vehicle::Vehicle& car = CarAt(ObjectOf(*house).Transform(), {4.1f, 0.05f, 4});
    for (const auto& seat : {car._driverSlotController, car._sitSlotControllers.front()}) {
        seat->Sit();
        TurnUntil([&] { return seat->IsOccupied(); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 20);
        Type({"space"});
        TurnUntil([&] { return !seat->IsOccupied(); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 5);
        EXPECT_FALSE(IsInside(*house));
    }
}

TEST_F(HouseLifeTest, NobodyJumpsFromTheRoofOfACarIntoThatOfAHouse) {
    for (const auto item : {Content::BuildCottageItem, Content::BuildVillaItem}) {
        const Ref<EntityActor> house = LockedHouse(AssetOf(item));
        const Transform& frame = ObjectOf(*house).Transform();
        constexpr std::size_t Van = 1;
        const Vehicle::Vehicle& car = CarAt(frame, {6.2f, 0.05f, 0.5f}, Van);
        Player().TeleportTo(car.Transform().ToWorld({0, 3, 0}), -frame.Right()).Forget();
        Turn(SecondsPerFrame);
        ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
        Turn(SecondsPerFrame, 30);
        for (const char* const key : {"<Keyboard>/w", "<Keyboard>/space"})
            Input().Write(key, 1);
        Turn(SecondsPerFrame, 60);
        for (const char* const key : {"<Keyboard>/w", "<Keyboard>/space"})
            Input().Write(key, 0);
        Turn(SecondsPerFrame, 20);
        EXPECT_LT(frame.ToLocal(Player().Root()->Transform().Position()).y, 2) << AssetOf(item).Name();
        Houses().DestroyHouse();
        WaitForNextHouse();
    }
}

TEST_F(HouseLifeTest, ACarThatSticksInTheWallOfALockedHouseIsNoWayIntoIt) {
    const Ref<EntityActor> house = LockedHouse(AssetOf(Content::BuildCottageItem));
    const Transform& frame = ObjectOf(*house).Transform();
    Vehicle::Vehicle& car = CarAt(frame, {8, 0.05f, 0.5f});
    const auto getInAndOut = [&](SlotSystem::SlotController& seat) {
        seat.Sit();
        TurnUntil([&] { return seat.IsOccupied(); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 20);
        Type({"space"});
        TurnUntil([&] { return !seat.IsOccupied(); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 20);
    };
    // As after the house has been built there.
    car.Transform().SetPlacement(
        frame.ToWorld({4.35f, 0.05f, 0.5f}), frame.Rotation() * FromEuler(0, -90, 0));
    getInAndOut(*car._driverSlotController);
    EXPECT_FALSE(IsInside(*house));

    // For a moment, the car holds the place where its driver has left it.
    Turn(SecondsPerFrame, 60);
    car.Transform().SetPlacement(frame.ToWorld({4, 0.05f, 0.5f}), frame.Rotation());
    SetLocked(*house, false);
    Player().TeleportTo(frame.ToWorld({2.2f, 0.35f, 1}), Axis::Forward).Forget();
    Turn(SecondsPerFrame, 10);
    SetLocked(*house, true);
    getInAndOut(*car._sitSlotControllers.front());
    EXPECT_TRUE(IsInside(*house)) << "He was inside before.";
}

TEST_F(HouseLifeTest, ALockedHouseTakesNobodyOutOfACarThatSeemsToPassThroughIt) {
    const Ref<EntityActor> house = LockedHouse(AssetOf(Content::BuildCottageItem));
    const Transform& frame = ObjectOf(*house).Transform();
    Vehicle::Vehicle& car = CarAt(frame, {8, 0.05f, 0.5f});
    const SlotSystem::SlotController& seat = *car._driverSlotController;
    Perform(car);
    TurnUntil([&] { return seat.IsOccupied(); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 20);
    // As a passenger sees it while the driver's connection is slow.
    for (const float x : {2.0f, -2.0f, -8.0f}) {
        car.Transform().SetPosition(frame.ToWorld({x, 0.5f, 0.5f}));
        Turn(SecondsPerFrame, 2);
    }
    Turn(SecondsPerFrame, 20);
    EXPECT_TRUE(seat.IsOccupied());
}

TEST_F(HouseLifeTest, ACarAroundWhichAHouseIsBuiltIsNoWayIntoIt) {
    Vehicle::Vehicle& car = CarAt(Plot(4)._slot->Transform(), {0.2f, 0.05f, 0.6f});
    const SlotSystem::SlotController& seat = *car._driverSlotController;
    // The car stands in the town house, and below the floor of the beach house.
    for (const auto item : {Content::BuildTownHouseItem, Content::BuildBeachHouseItem}) {
        SCOPED_TRACE(AssetOf(item).Name());
        Perform(car);
        TurnUntil([&] { return seat.IsOccupied(); }, SecondsPerFrame);
        const Ref<EntityActor> house = LockedHouse(AssetOf(item));
        TurnUntil([&] { return !seat.IsOccupied(); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 20);
        EXPECT_FALSE(IsInside(*house));
        Perform(car);
        Turn(SecondsPerFrame, 20);
        EXPECT_FALSE(seat.IsOccupied());
        Houses().DestroyHouse();
        WaitForNextHouse();
    }
}

TEST_F(HouseLifeTest, OnlyThoseInsideTakeTheLiftOfALockedHouse) {
    const Ref<EntityActor> house = LockedHouse(AssetOf(Content::BuildTownHouseItem));
    const SceneNode& lift = *ObjectOf(*house).FindDescendant("Lift");
    // Returns whether a tap on the lift from this distance brings the player upstairs.
    const auto takeFrom = [&](float distance) {
        StandBefore(lift, {0, -0.3f, -distance});
        Tap(lift.Transform().ToWorld({0.1f, 1.2f, 0}));
        Turn(SecondsPerFrame, 20);
        return lift.Transform().ToLocal(Player().Root()->Transform().Position()).y > 2;
    };
    EXPECT_FALSE(takeFrom(-1.5f)) << "from behind the house";
    SetLocked(*house, false);
    StandBefore(lift, {0, -0.3f, -1.4f});
    SetLocked(*house, true);
    EXPECT_TRUE(takeFrom(1.4f));
}

TEST_F(HouseLifeTest, ALockedHouseClosesWhatIsInItsRoomsToPlayersOutside) {
    const Ref<EntityActor> house = LockedHouse(AssetOf(Content::BuildVillaItem));
    // Presses on a thing from a place in the house's frame, where the player has gone before the house was
    // locked. Returns the press and the thing's command.
    const auto pressFrom = [&](const Vector3& place, const SceneNode& thing) {
        SetLocked(*house, false);
        Player().TeleportTo(ObjectOf(*house).Transform().ToWorld(place), Axis::Forward).Forget();
        Turn(SecondsPerFrame, 5);
        SetLocked(*house, true);
        const Vector3 eye = Player().Root()->Transform().Position() + Axis::Up * 1.5f;
        const auto press = ServiceLocator::Get<IWorldClick>()->Begin(
            nullptr, {eye, Normalized(thing.Transform().Position() - eye)}, {});
        auto commands = press->Candidates();
        std::erase_if(commands, [&](const auto& command) { return &command->Thing->Node() != &thing; });
        return std::pair(press, commands.at(0));
    };
    const auto refusalFrom = [&](const Vector3& place, const SceneNode& thing) {
        const auto [press, command] = pressFrom(place, thing);
        const auto status = command->GetStatus(dynamic_cast<const IWorldClickInfo&>(*press));
        return status.IsValid() ? "" : status.LocalizedReasonKey().Localize();
    };

    struct Device {
        const char* Name;
        Vector3 Inside;
        Vector3 Outside;
    };

    for (const auto& [name, inside, outside] : {Device{"KeyBox", {1.2f, 0.5f, -0.8f}, {1.2f, 0.5f, -3}},
             Device{"Radio", {3.5f, 0.5f, 2.7f}, {2.4f, 0.1f, 5.5f}},
             Device{"Screen", {-0.5f, 0.5f, 2.1f}, {-2, 0.1f, 5.5f}}}) {
        SCOPED_TRACE(name);
        const SceneNode& device = *ObjectOf(*house).FindDescendant(name);
        EXPECT_EQ(refusalFrom(outside, device), "This house is locked!");
        EXPECT_EQ(refusalFrom(inside, device), "");
    }
    const auto bench = ObjectOf(*house).Get<Quenlow::Zimbary::Gameplay::House::House>()->_slots.back();
    EXPECT_EQ(refusalFrom({-4.1f, 0.1f, -5.5f}, bench->Node()), "") << "It stands in the garden.";

    // A cup that somebody has put down there.
    Player().Hold(AssetOf(Content::BuildCoffee).Id(), {}, true);
    TurnUntil([] { return Held() == "Coffee"; }, SecondsPerFrame);
    const SceneNode& cup =
        ObjectOf(*ServiceLocator::Get<Entities::EntitySystem>()->Get(*Player().Holdable()->TryGetHeld()));
    Player().ReleaseHeldAt(ObjectOf(*house).Transform().ToWorld({1.2f, 0.5f, -0.8f}));
    TurnUntil([] { return Held().empty(); }, SecondsPerFrame);
    EXPECT_EQ(refusalFrom({1.2f, 0.5f, -3}, cup), "This house is locked!");
    EXPECT_EQ(refusalFrom({1.2f, 0.5f, 0.2f}, cup), "");

    // A player may choose a command from the menu when the house has just gone.
    const auto [press, command] = pressFrom({1.2f, 0.5f, -3}, *ObjectOf(*house).FindDescendant("KeyBox"));
    Houses().DestroyHouse();
    TurnUntil([&] { return !command->Thing; }, SecondsPerFrame);
    EXPECT_NO_THROW(command->Perform(dynamic_cast<const IWorldClickInfo&>(*press)));
}

TEST_F(HouseLifeTest, ANewHouseMovesOnlyThoseWhoStandInItsPlace) {
    const Transform& plot = Plot(4)._slot->Transform();
    const auto buildWhileAt = [&](const Vector3& place) {
        Player().TeleportTo(plot.ToWorld(place), Axis::Forward).Forget();
        Turn(SecondsPerFrame, 5);
        const int item = AssetOf(Content::BuildBeachHouseItem).Id();
        Controller().Connection()->Housing->SendSpawnHouse(Color32(255, 0, 0), item, Plot(4).SlotId());
        const Vector3 exit = ObjectOf(*House()).FindDescendant("Exit")->Transform().Position();
        const Vector3 position = Player().Root()->Transform().Position();
        Houses().DestroyHouse();
        TurnUntil([] { return !Houses().LocalPlayerHasHouse(); }, SecondsPerFrame);
        return std::pair(position, exit);
    };
    const auto [moved, exit] = buildWhileAt({-2.4f, 0, 1});
    EXPECT_LT(Distance(moved, exit), 0.2f);
    const Vector3 garden(6, 0, 1);
    EXPECT_LT(Distance(buildWhileAt(garden).first, plot.ToWorld(garden)), 0.2f);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(HouseLifeTest, APlayerWhoOpensTheDoorInFrontOfHimCanWalkOut) {
    const int item = AssetOf(Content::BuildCottageItem).Id();
    Controller().Connection()->Housing->SendSpawnHouse(Color32(255, 0, 0), item, Plot(2).SlotId());
    const SceneNode& door = *ObjectOf(*House()).FindDescendant("Door");
    Turn(0.1, 20);
    // Walks towards the street, and returns how far inside the doorway he ends up.
    const auto walk = [&] {
        Input().Write("<Keyboard>/w", 1);
        Turn(SecondsPerFrame, 50);
        Input().Write("<Keyboard>/w", 0);
        Turn(SecondsPerFrame, 10);
        return door.Transform().ToLocal(Player().Root()->Transform().Position()).z;
    };
    const auto use = [&](int state) {
        const auto leaf = door.GetInChildren<WorldInteractions::CommandBasedToggle>();
        const Vector3 before = leaf->Transform().Forward();
        leaf->SetToggleState(state);
        TurnUntil([&] { return Angle(leaf->Transform().Forward(), before) > 90; }, SecondsPerFrame);
        Turn(SecondsPerFrame, 20);
    };
    const auto standInside = [&] {
        Player()
            .TeleportTo(door.Transform().ToWorld({0.5f, 0.05f, 1.5f}), -door.Transform().Forward())
            .Forget();
        Turn(SecondsPerFrame, 3);
        ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
        Turn(SecondsPerFrame, 40);
    };
    standInside();
    EXPECT_GT(walk(), 0);
    use(1);
    EXPECT_LT(walk(), -1);

    use(0);
    standInside();
    EXPECT_GT(walk(), 0) << "The door stops him again once it is shut.";
}

TEST_F(HouseLifeTest, OnlyAPlayerBehindAFrontDoorIsInsideAndLitByTheRoom) {
    const Renderer& body = *Player().Root()->GetInChildren<SkinnedMeshRenderer>();
    for (const auto item : {Content::BuildCottageItem, Content::BuildBeachHouseItem,
             Content::BuildTownHouseItem, Content::BuildVillaItem}) {
        Controller().Connection()->Housing->SendSpawnHouse(
            Color32(255, 0, 0), AssetOf(item).Id(), Plot(2).SlotId());
        const SceneNode& house = ObjectOf(*House());
        SCOPED_TRACE(house.Name());
        const OutsideEntityTracker& tracker = *house.GetInChildren<OutsideEntityTracker>();
        for (const auto& door : house.Get<HouseLock>()->_exteriorDoors) {
            const Transform& frame = *door->Transform().Parent();
            for (const float depth : {0.7f, -0.6f}) {
                Player().TeleportTo(frame.ToWorld({0.5f, 0.05f, depth}), frame.Forward()).Forget();
                Turn(SecondsPerFrame, 15);
                EXPECT_EQ(tracker.LocalPlayerIsInside(), depth > 0) << depth;
                EXPECT_EQ(body.PropertyBlock().FloatOf(ShaderPropertyId("_RoomLight")), depth > 0) << depth;
            }
        }
        Houses().DestroyHouse();
        TurnUntil([] { return !Houses().LocalPlayerHasHouse(); }, SecondsPerFrame);
    }
}

TEST_F(HouseLifeTest, TheMapKeepsNoPictureOfAHouse) {
    // The pixel that shows the middle of a plot, in a picture that is taken now.
    const auto middleOfPlot = [] {
        const auto& map = Part<Content::MapPicture>();
        map.Draw();
        const Vector3 middle = Plot(0).Transform().Position();
        const Vector2 share =
            (Vector2(middle.x, middle.z) - Content::MapArea.Min()) / Content::MapArea.Size();
        const auto picture = Part<Graphics>().ReadPixels(*map.Texture());
        const Vector2Int pixel(share * static_cast<float>(picture.Width()));
        return picture.At(pixel.x, picture.Height() - 1 - pixel.y);
    };
    const Color32 ground = middleOfPlot();
    const int item = AssetOf(Content::BuildTownHouseItem).Id();
    Controller().Connection()->Housing->SendSpawnHouse(Color32(255, 0, 0), item, Plot(0).SlotId());
    const auto walls = ObjectOf(*House()).FindDescendant("Walls")->Get<MeshRenderer>();
    TurnUntil([&] { return walls->Mesh() && walls->Bounds().Size().y > 5; }, SecondsPerFrame);
    EXPECT_EQ(middleOfPlot(), ground);
    EXPECT_TRUE(walls->IsEnabled());
}

TEST_F(HouseLifeTest, TheHouseIsThereWhenItsOwnerReturns) {
    const int villa = AssetOf(Content::BuildVillaItem).Id();
    Controller().Connection()->Housing->SendSpawnHouse(Color32(255, 0, 0), villa, Plot(2).SlotId());
    const Ref<EntityActor> house = House();
    Houses().LockHouse();
    TurnUntil([&] { return IsLocked(*house); }, SecondsPerFrame);

    ReturnToWorld();
    WaitForScreen("WhatsNew");
    Type({"escape"});
    WaitForScreen("HUD");
    WaitForPlayer();
    const Ref<EntityActor> again = House();
    EXPECT_EQ(ObjectOf(*again).Parent(), &Plot(2)._slot->Node());
    EXPECT_EQ(Houses().CurrentHouseItemId(), villa);
    EXPECT_TRUE(IsLocked(*again));
    EXPECT_EQ(again->GetComponent<Entities::Components::EntityColorComponent>()->Color(), Color(1, 0, 0));
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}
