#include "physics/BoxCollider.h"
#include "physics/Rigidbody.h"
#include "protocol/entity.pb.h"
#include "session/features/EntityFeature.h"
#include "support/ReplaceService.h"
#include "things/property/Colorable.h"
#include "things/ThingsTest.h"
#include "things/vehicles/Vehicle.h"
#include "things/vehicles/VehicleRespawner.h"
#include "things/vehicles/VehicleService.h"
#include "ui/PlainToasts.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/items/ItemService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Server::Generated;
using Entities::EntityId;
using Entities::Behaviours::EntityBehaviour;
using SlotSystem::SlotController;
using testing::ElementsAre;
using testing::IsEmpty;
using Utils::ServiceLocator;
using Vehicle::VehicleService;
using Answer = VehicleService::VehicleSpawnResponse;

namespace {

// A vehicle that moves forwards while the local player drives it.
class Cart final : public Vehicle::AVehicleController {
public:
    enum class Driver { Nobody, LocalPlayer, Other };

    void EnableLocalControl() override { CurrentDriver = Driver::LocalPlayer; }

    void EnableRemoteControl() override { CurrentDriver = Driver::Other; }

    void DisableControl() override { CurrentDriver = Driver::Nobody; }

    void OnFrame() override {
        if (CurrentDriver == Driver::LocalPlayer)
            Transform().SetPosition(Transform().Position() + Transform().Forward() * 0.1f);
    }

    Driver CurrentDriver = Driver::Nobody;
};

SlotController& AddSeat(Vehicle::Vehicle& vehicle, const char* id, float x) {
    SceneNode& node = vehicle.Node().AddChild(id);
    node.Transform().SetLocalPosition({x, 1, 0});
    SceneNode& beside = vehicle.Node().AddChild("Beside");
    beside.Transform().SetLocalPosition({3 * x, 0, 0});
    auto& entity = node.Add<EntityBehaviour>();
    entity._id = id;
    entity._manualRegister = true;
    auto& seat = node.Add<SlotController>();
    seat._entity = entity;
    seat._safeRespawn = beside.Transform();
    vehicle._ownableEntities.emplace_back(node);
    return seat;
}

Ref<Entities::Clickable::SerializedInteractionCommand> MakeCommand(const char* label) {
    const auto command = Make<Entities::Clickable::SerializedInteractionCommand>();
    command->_label = {label, label};
    return command;
}

void BuildCart(SceneNode& root) {
    auto& vehicle = root.Add<Vehicle::Vehicle>();
    vehicle._entity = root.Add<EntityBehaviour>();
    vehicle._vehicleController = root.Add<Cart>();
    vehicle._movable = root.Add<Entities::Behaviours::Movable>();
    vehicle._movable->_remoteInterpolator = root.Add<MovementController::RemoteInterpolator>();
    vehicle._ownableVehicle = root.Add<Entities::Behaviours::OwnableVehicle>();
    vehicle._lockable = root.Add<Entities::Behaviours::Lockable>();
    root.Add<Entities::Behaviours::Colorable>()._colorableView = vehicle;
    auto& paint = root.Add<MeshRenderer>();
    paint.SetSharedMaterial(Make<Material>());
    vehicle._renderers = {paint};
    vehicle._driveCommand = MakeCommand("Drive");
    vehicle._sitCommand = MakeCommand("Seat {0}");
    vehicle._driverSlotController = AddSeat(vehicle, "driver", -1);
    vehicle._sitSlotControllers = {AddSeat(vehicle, "seat-a", 1), AddSeat(vehicle, "seat-b", 2)};
}

class VehiclesTest : public ThingsTest {
protected:
    using VehicleItem = ItemSystem::Vehicles::VehicleItem;

    VehiclesTest() {
        ServiceLocator::Add(Toasts);
        ServiceLocator::Add(Vehicles);
        ServiceLocator::Add<Entities::IItemSpawner<VehicleItem>>(Vehicles);
        ReplaceService(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{{Red, Blue}}));
    }

    static Ref<VehicleItem> MakeItem(int id, const Color& color) {
        const auto item = Make<VehicleItem>();
        item->SetId(id);
        item->ObjectTemplate = BuildCart;
        item->DefaultColor = color;
        return item;
    }

    // Adds a street whose surface is at this height.
    static void AddStreet(float height, const Vector3& place = {0, 0, 0}) {
        SceneNode& street = NewNode("Street");
        street.SetTag("Street");
        street.Transform().SetPosition(place + Vector3(0, height - 0.05f, 0));
        street.Add<BoxCollider>().SetSize({40, 0.1f, 40});
    }

    Answer Request(const Ref<VehicleItem>& item) { return Await(Vehicles->RequestSpawn(item)); }

    // The only vehicle in the world, or none.
    static Handle<Vehicle::Vehicle> Find() {
        const auto all = FindAll<Vehicle::Vehicle>();
        return all.size() == 1 ? all[0] : nullptr;
    }

    Vehicle::Vehicle& WaitForVehicle() {
        TurnUntil([] { return Find() && Find()->Id() != EntityId(); });
        Settle();
        return *Find();
    }

    static Cart::Driver DriverOf(const Vehicle::Vehicle& vehicle) {
        return vehicle.Get<Cart>()->CurrentDriver;
    }

    static std::vector<std::string> CommandLabels(Vehicle::Vehicle& vehicle) {
        std::vector<std::string> labels;
        for (const auto& command : vehicle.Commands())
            labels.push_back(command->GetLocalizedLabel());
        return labels;
    }

    static void RequestVehicle(const Other& other, const Ref<VehicleItem>& item, const Vector3& place) {
        CreateVehicleRequest request;
        request.set_itemid(item->Id());
        request.set_color(0x0000FF);
        request.mutable_transform()->mutable_pos()->set_x(place.x);
        request.mutable_transform()->mutable_pos()->set_z(place.z);
        other.Send("cvehicle", request);
    }

    static void Seat(const Other& other, const std::string& seat, bool isSeated = true) {
        UpdateEntitySlotRequest request;
        request.set_entityid(seat);
        request.set_placeable(other.Entity.ToString());
        request.set_occupying(isSeated);
        other.Send("seu", request);
    }

    // Sends the position of the vehicle that the other player drives, or of the one that he has just left.
    static void SendPosition(const Other& other, const Vector3& place, const std::string& leftVehicle = "") {
        std::string pose(1,
            static_cast<char>(MovementController::RemoteInterpolator::CalculateSequence(Clock::RealTime())));
        for (const float value : {place.x, place.y, place.z, 0.0f})
            pose += LocalServer::Wire::Number(std::bit_cast<std::int32_t>(value));
        if (leftVehicle.empty()) {
            other.Server->SendRoomMessage("PPU", BytesOf(pose), Gravelwing::Delivery::Unreliable);
            return;
        }
        const std::string record = static_cast<char>(leftVehicle.size()) + leftVehicle + pose;
        other.Server->SendRoomMessage("EPU", BytesOf(record), Gravelwing::Delivery::Unreliable);
    }

    const Ref<ToastSystem::ToastService> Toasts = PlainToasts::Make();
    const Ref<VehicleService> Vehicles = Make<VehicleService>();
    const Ref<VehicleItem> Red = MakeItem(1, {1, 0, 0});
    const Ref<VehicleItem> Blue = MakeItem(2, {0, 0, 1});
};

}

TEST_F(VehiclesTest, AVehicleAppearsOnTheStreetInFrontOfThePlayer) {
    Enter();
    Turn(Frame);
    EXPECT_EQ(Request(Red), Answer::InvalidArea) << "the ground is no street";
    AddStreet(0.2f);
    AddStreet(0.6f);
    Turn(Frame);
    EXPECT_EQ(Request(Red), Answer::Success);
    const Vehicle::Vehicle& red = WaitForVehicle();
    EXPECT_NEAR(red.Transform().Position().y, 0.6f, 1e-3f) << "on the highest one";
    EXPECT_NEAR(red.Transform().Euler().y, 90, 1e-3f) << "its side to the player";
    EXPECT_EQ(red._renderers[0]->OwnMaterial().MainColor(), Red->DefaultColor);
    EXPECT_TRUE(red._ownableVehicle->OwnedByLocalPlayer());
    EXPECT_EQ(Vehicles->GetLocalVehicle(), red.Id());

    EXPECT_EQ(Request(Red), Answer::Success) << "it is there already";
    EXPECT_EQ(Request(Blue), Answer::Cooldown);
    Turn(19);
    EXPECT_EQ(Request(Blue), Answer::Cooldown);
    Turn(2);
    // The second request comes while the old vehicle is being removed.
    const auto first = Vehicles->RequestSpawn(Blue);
    const auto second = Vehicles->RequestSpawn(Blue);
    EXPECT_EQ(Await(first), Answer::Success);
    EXPECT_EQ(Await(second), Answer::Cooldown);
    EXPECT_EQ(WaitForVehicle()._renderers[0]->OwnMaterial().MainColor(), Blue->DefaultColor);

    Vehicles->RequestDestroy();
    TurnUntil([] { return !Find(); });
    EXPECT_TRUE(Vehicles->VehicleByPlayer().IsEmpty());
    EXPECT_GT(Vehicles->VehicleCooldown(), 0);
}

TEST_F(VehiclesTest, FriendsDriveAndRideTogether) {
    // The other player drives before the local player logs in.
    const Other other = Join("other");
    std::string id;
    const auto onCreated = [&id](const Bytes& data) {
        EntityCreated created;
        created.ParseFromArray(data.data(), static_cast<int>(data.size()));
        id = created.entityid();
    };
    other.Server->OnRoomMessage("iec", onCreated);
    bool isSeated = false;
    other.Server->OnRoomMessage("suc", [&isSeated](const Bytes&) { isSeated = true; });
    bool isPlaced = false;
    other.Server->OnRoomMessage("EPC", [&isPlaced](const Bytes&) { isPlaced = true; });
    RequestVehicle(other, Red, {20, 0, 0});
    TurnUntil([&] { return !id.empty(); });
    Seat(other, id + "driver");
    TurnUntil([&] { return isSeated; });
    // Datagrams may be lost.
    TurnUntil([&] {
        SendPosition(other, {25, 0, 0});
        return isPlaced;
    });
    auto& player = Enter();
    Vehicle::Vehicle& vehicle = WaitForVehicle();
    const auto x = [&] { return vehicle.Transform().Position().x; };
    TurnUntil([&] { return DriverOf(vehicle) == Cart::Driver::Other; });
    EXPECT_EQ(x(), 25);
    EXPECT_FALSE(vehicle._ownableVehicle->OwnedByLocalPlayer());

    EXPECT_THAT(CommandLabels(vehicle), ElementsAre("Seat 1", "Seat 2"));
    Use(vehicle);
    TurnUntil([&] { return player.Root()->Parent() == &vehicle._sitSlotControllers[0]->Node(); });
    EXPECT_THAT(CommandLabels(vehicle), ElementsAre("Seat 2"));
    for (int i = 0; i <= 30; ++i) {
        SendPosition(other, {25 + static_cast<float>(i) / 2, 0, 0});
        Turn(1 / 15.0);
        Settle();
    }
    TurnUntil(
        [&] {
            SendPosition(other, {40, 0, 0});
            return x() > 39;
        },
        Frame);
    EXPECT_NEAR(player.Root()->Transform().Position().x, x() + 1, 0.1f);

    // The players change seats. The driver gets out while the vehicle rolls.
    Seat(other, id + "driver", false);
    TurnUntil([&] { return DriverOf(vehicle) == Cart::Driver::Nobody; }, Frame);
    TurnUntil(
        [&] {
            SendPosition(other, {42, 0, 0}, id);
            return x() > 41.9f;
        },
        Frame);
    Use(vehicle);
    TurnUntil([&] { return DriverOf(vehicle) == Cart::Driver::LocalPlayer; }, Frame);
    const float before = vehicle.Transform().Position().z;
    Turn(Frame, 5);
    EXPECT_GT(vehicle.Transform().Position().z, before + 0.4f)
        << "the former driver's positions no longer move it";
    Seat(other, id + "seat-a");
    TurnUntil([&] { return vehicle._sitSlotControllers[0]->IsOccupied(); });
    const auto z = [&] { return vehicle.Transform().Position().z; };
    TurnUntil([&] { return z() > 10; }, Frame);
    Settle();
    Controller->Connection()->Entity->SendSlotUpdate(
        vehicle._driverSlotController->Id(), player.Entity()->Id(), false, "");
    TurnUntil([&] { return DriverOf(vehicle) == Cart::Driver::Nobody && !player.Root()->Parent(); });
    const float left = z();

    // After another login, the vehicle is where the player left it.
    Settle();
    Await(Controller->Disconnect());
    Vehicles->Cleanup();
    Entities->RemoveAllEntities();
    Turn(Frame, 3);
    EXPECT_FALSE(Find());
    Enter();
    EXPECT_EQ(WaitForVehicle().Transform().Position().z, left);

    other.Server->Disconnect();
    TurnUntil([] { return !Find(); });
}

TEST_F(VehiclesTest, AVehicleDoesNotFollowTheStepsThatItsDriverTookBeforeHeGotIn) {
    Enter();
    AddStreet(0);
    Turn(Frame);
    Request(Red);
    const Vehicle::Vehicle& vehicle = WaitForVehicle();
    const Vector3 start = vehicle.Transform().Position();
    const auto way = [&] { return Distance(vehicle.Transform().Position(), start); };
    const Other other = Join("other");
    Seat(other, vehicle.Id().ToString() + "driver");
    TurnUntil([&] { return DriverOf(vehicle) == Cart::Driver::Other; }, Frame);
    for (int i = 0; i < 5; ++i) {
        // He jumps onto the vehicle.
        SendPosition(other, start + (i == 0 ? Vector3(2, 0, 0) : Vector3(0, 0.9f, 0)));
        Settle();
        Turn(Frame, 4);
        EXPECT_LT(way(), 0.1f);
    }
    TurnUntil(
        [&] {
            SendPosition(other, start + Vector3(0, 0, 5));
            return way() > 4;
        },
        Frame);
}

TEST_F(VehiclesTest, AFriendWhoLeavesARollingVehicleGetsOutWhereItStops) {
    using namespace Server::DataStructures;
    Enter();
    const EntityId driver("99");
    Await(Players->Create(Player::PlayerService::Type::Remote, {driver, UserId("friend"), RoomUserId(99)}));
    const Handle<SceneNode> friendsRoot = Players->TryGet(driver)->Root();
    const auto show = [&](const EntityId& entity, const Vector3& place, double later = 0) {
        const auto sequence =
            MovementController::RemoteInterpolator::CalculateSequence(Clock::RealTime() + later);
        Entities->Dispatcher().Dispatch(Make<Entities::Messages::TransformMessage>(
            false, RemoteEntityState{.Id = entity, .Position = place, .Sequence = sequence}));
    };

    struct Drive {
        const char* Vehicle;
        float Length;
        bool IsRemoved = false;
    };

    for (const auto& [id, length, isRemoved] : {Drive{"a-", 20}, Drive{"b-", 2}, Drive{"c-", 20, true}}) {
        Await(Vehicles->CreateItem(Red, Entities, EntityId(id)));
        const Vehicle::Vehicle& vehicle = WaitForVehicle();
        const auto announce = [&](bool isSeated) {
            const auto [slot, occupy] = Entities::Messages::SlotMessage::CreatePair(
                vehicle._driverSlotController->Id(), driver, isSeated);
            Entities->Dispatcher().Dispatch(slot);
            Entities->Dispatcher().Dispatch(occupy);
        };
        announce(true);
        Vector3 place;
        for (; place.z < length; ++place.z) {
            show(driver, place);
            Turn(Frame, 3);
        }
        announce(false);
        // The last place of his drive arrives after the message that he has got out.
        show(driver, place);
        show(vehicle.Id(), place, 1 / 15.0);
        if (isRemoved) {
            Turn(Frame);
            Entities->RemoveEntity(vehicle.Id());
            Turn(Frame, 5);
            ASSERT_TRUE(friendsRoot);
            EXPECT_FALSE(friendsRoot->Parent());
            continue;
        }
        const Vector3 beside = vehicle._driverSlotController->SafeRespawn()->LocalPosition();
        for (int i = 0; i < 10; ++i) {
            Turn(Frame, 4);
            show(driver, place + beside);
            EXPECT_LT(Distance(friendsRoot->Transform().Position(), vehicle.Transform().Position()), 4);
            EXPECT_TRUE(friendsRoot->Parent() || vehicle.Transform().Position().z > length - 1) << length;
        }
        EXPECT_FALSE(friendsRoot->Parent());
        EXPECT_NEAR(friendsRoot->Transform().Position().x, beside.x, 0.1f);
        Entities->RemoveEntity(vehicle.Id());
        Turn(Frame, 5);
    }
}

TEST_F(VehiclesTest, ADriverMayBeAnnouncedAfterHeHasTakenTheSeat) {
    using namespace Server::DataStructures;
    Enter();
    AddStreet(0);
    Turn(Frame);
    Request(Red);
    const Vehicle::Vehicle& vehicle = WaitForVehicle();
    const EntityId driver("99");
    Entities->Dispatcher().Dispatch(
        Entities::Messages::SlotMessage::CreatePair(vehicle._driverSlotController->Id(), driver, true).Slot);
    TurnUntil([&] { return vehicle._driverSlotController->IsOccupied(); });
    EXPECT_EQ(DriverOf(vehicle), Cart::Driver::Nobody);
    Await(Players->Create(Player::PlayerService::Type::Remote, {driver, UserId("late"), RoomUserId(99)}));
    EXPECT_EQ(DriverOf(vehicle), Cart::Driver::Other);
    // He drives already, so the vehicle follows him at once.
    Entities->Dispatcher().Dispatch(
        Make<Entities::Messages::TransformMessage>(false, RemoteEntityState{driver, {30, 0, 0}}));
    Turn(Frame, 3);
    EXPECT_EQ(vehicle.Transform().Position().x, 30);
}

TEST_F(VehiclesTest, NobodyCanEnterALockedVehicle) {
    auto& player = Enter();
    AddStreet(0);
    Turn(Frame);
    Request(Red);
    Vehicle::Vehicle& vehicle = WaitForVehicle();
    Vehicles->RequestLockCar();
    EXPECT_FALSE(vehicle.Locked());
    TurnUntil([&] { return vehicle.Locked(); });
    EXPECT_EQ(Toasts->ToastCount(), 1) << "one for its owner";
    EXPECT_TRUE(vehicle.Commands().empty());
    EXPECT_EQ(Toasts->ToastCount(), 2) << "another for the player who taps it";
    EXPECT_EQ(DriverOf(vehicle), Cart::Driver::Nobody);
    Vehicles->RequestLockCar();
    TurnUntil([&] { return !vehicle.Locked(); });

    // The vehicle is removed while its owner drives it.
    Use(vehicle);
    TurnUntil([&] { return DriverOf(vehicle) == Cart::Driver::LocalPlayer; });
    const auto menu = vehicle.Commands();
    Turn(Frame, 10);
    Vehicles->RequestDestroy();
    TurnUntil([] { return !Find(); });
    ASSERT_TRUE(player.Root());
    EXPECT_FALSE(player.Root()->Parent());
    EXPECT_TRUE(menu[0]->Blocked) << "a menu may still show it";
}

TEST_F(VehiclesTest, APlayerWhoChangesSeatsJustBeforeTheVehicleIsRemovedHasNoSeat) {
    auto& player = Enter();
    const auto announce = [&](const SlotController& seat, bool isSeated) {
        const auto [slot, occupy] =
            Entities::Messages::SlotMessage::CreatePair(seat.Id(), player.Entity()->Id(), isSeated);
        Entities->Dispatcher().Dispatch(slot);
        Entities->Dispatcher().Dispatch(occupy);
    };
    for (int frames = 0; frames < 4; ++frames) {
        SCOPED_TRACE(fmt::format("removed after {} frames", frames));
        Await(Vehicles->CreateItem(Red, Entities, EntityId(fmt::format("cart-{}-", frames))));
        const Vehicle::Vehicle& vehicle = WaitForVehicle();
        announce(*vehicle._driverSlotController, true);
        TurnUntil([&] { return DriverOf(vehicle) == Cart::Driver::LocalPlayer; }, Frame);
        Turn(Frame, 3);
        announce(*vehicle._driverSlotController, false);
        announce(*vehicle._sitSlotControllers[0], true);
        Turn(Frame, frames);
        Entities->RemoveEntity(vehicle.Id());
        Turn(Frame, 5);
        ASSERT_TRUE(player.Root());
        EXPECT_FALSE(player.Root()->Parent());
        const auto occupant = player.Entity()->GetComponent<Entities::Components::OccupantComponent>();
        EXPECT_FALSE(occupant->Vessel());
    }
}

TEST_F(VehiclesTest, NobodyBeginsToDriveWhileTheVehicleIsBeingRemoved) {
    const auto& player = Enter();
    Await(Vehicles->CreateItem(Red, Entities, EntityId("cart-")));
    const Vehicle::Vehicle& vehicle = WaitForVehicle();
    const auto [slot, occupy] = Entities::Messages::SlotMessage::CreatePair(
        vehicle._driverSlotController->Id(), player.Entity()->Id(), true);
    Entities->Dispatcher().Dispatch(slot);
    Entities->Dispatcher().Dispatch(occupy);
    Entities->RemoveEntity(vehicle.Id());
    Turn(Frame, 20);
    // A driver without a vehicle would fail to send its position.
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(VehiclesTest, NobodyGetsASeatInAVehicleThatHasJustBeenRemoved) {
    const auto& player = Enter();
    AddStreet(0);
    Turn(Frame);
    Request(Red);
    const EntityId seat = WaitForVehicle()._driverSlotController->Id();
    Vehicles->RequestDestroy();
    Controller->Connection()->Entity->SendSlotUpdate(seat, player.Entity()->Id(), true, "");
    TurnUntil([] { return !Find(); });
    Settle();
    EXPECT_FALSE(player.Entity()->GetComponent<Entities::Components::OccupantComponent>()->Vessel());
}

TEST_F(VehiclesTest, AVehicleHasNoOwnerFromTheMomentInWhichItIsRemoved) {
    Enter();
    AddStreet(0);
    Turn(Frame);
    Request(Red);
    const EntityId vehicle = WaitForVehicle().Id();
    ASSERT_TRUE(Vehicles->LocalPlayerHasVehicle());
    Entities->RemoveEntity(vehicle);
    // The player may press the menu's lock now, before the vehicle's object is destroyed.
    EXPECT_TRUE(Find());
    EXPECT_FALSE(Vehicles->LocalPlayerHasVehicle());
}

TEST_F(VehiclesTest, APlayerWhoDrivesOffTheWorldComesBack) {
    auto& player = Enter();
    AddStreet(0);
    const Vector3 below(200, 0, 0);
    SceneNode& pit = NewNode("Pit");
    pit.Transform().SetPosition(below);
    auto& reach = pit.Add<BoxCollider>();
    reach.SetSize(Vector3(60));
    reach.SetTrigger(true);
    pit.Add<Vehicle::VehicleRespawner>();
    // Adds colliders, so that several parts of the vehicle fall into the pit.
    const auto addParts = [](Vehicle::Vehicle& vehicle) {
        for (int i = 0; i < 2; ++i) {
            SceneNode& part = vehicle.Node().AddChild("Part");
            auto& carrier = part.Add<Rigidbody>();
            carrier.SetKinematic(true);
            carrier.SetCollides(false);
            part.Add<BoxCollider>();
        }
    };
    const auto fall = [&](Vehicle::Vehicle& vehicle) { vehicle.Transform().SetPosition(below); };
    Turn(Frame);
    Request(Red);
    Vehicle::Vehicle& own = WaitForVehicle();
    addParts(own);
    Use(own);
    TurnUntil([&] { return DriverOf(own) == Cart::Driver::LocalPlayer; });
    Turn(Frame, 3);
    fall(own);
    TurnUntil([] { return !Find(); }, Frame);
    Turn(Frame, 3);
    const auto isBack = [&] {
        return !player.Root()->Parent() && Length(player.Root()->Transform().Position()) < 1;
    };
    ASSERT_TRUE(player.Root());
    EXPECT_TRUE(isBack());

    // Another player's vehicle stays. Only players who sit in it are moved.
    const Other other = Join("other");
    RequestVehicle(other, Blue, {10, 0, 0});
    Vehicle::Vehicle& foreign = WaitForVehicle();
    addParts(foreign);
    Players->TeleportLocalPlayerToPosition({5, 0, 0}, Axis::Forward);
    fall(foreign);
    Turn(Frame, 5);
    Settle();
    EXPECT_NEAR(player.Root()->Transform().Position().x, 5, 0.5f);
    foreign.Transform().SetPosition({10, 0, 0});
    Turn(Frame, 3);
    Use(foreign);
    TurnUntil([&] { return DriverOf(foreign) == Cart::Driver::LocalPlayer; });
    Turn(Frame, 3);
    fall(foreign);
    TurnUntil(isBack, Frame);
    Settle();
    EXPECT_TRUE(Find());
}

TEST_F(VehiclesTest, OnlyItsOwnerCanChangeOrRemoveAVehicle) {
    Enter();
    AddStreet(0);
    Turn(Frame);
    Request(Red);
    const Vehicle::Vehicle& vehicle = WaitForVehicle();
    const std::string id = vehicle.Id().ToString();
    const Other other = Join("other");
    const auto ask = [&](const char* key, auto request, const auto& fill) {
        request.set_entityid(id);
        fill(request);
        other.Send(key, request);
    };
    ask("ucolor", UpdateColorRequest(), [](auto& request) { request.set_color(0x00FF00); });
    ask("ulock", UpdateLockableRequest(), [](auto& request) { request.set_locked(true); });
    ask("uaudio", AudioSourceUpdateRequest(), [](auto& request) { request.set_audio(700'001); });
    ask("dvehicle", DestroyVehicleRequest(), [](auto&) {});
    ask("ied", EntityDestroyed(), [](auto&) {});
    // When the other player's own vehicle is there, the server has handled all these messages.
    RequestVehicle(other, Blue, {10, 0, 0});
    TurnUntil([&] { return Vehicles->VehicleByPlayer().Contains(other.Entity); });
    ASSERT_TRUE(Entities->TryGet(EntityId(id)));
    EXPECT_EQ(vehicle._renderers[0]->OwnMaterial().MainColor(), Red->DefaultColor);
    EXPECT_FALSE(vehicle.Locked());
    const auto music =
        Entities->Get(vehicle.Id())->GetComponent<Entities::Components::AudioSourceComponent>();
    EXPECT_EQ(music->AudioId(), -1);
}

TEST_F(VehiclesTest, AVehicleThatCouldNotBeMadeCanBeMadeLater) {
    LogIn();
    const EntityId id("entity-7-");
    Red->ObjectTemplate = "Nowhere";
    const auto first = Vehicles->CreateVehicleItem(Red, Entities, id);
    const auto again = Vehicles->CreateVehicleItem(Red, Entities, id);
    EXPECT_THROW(Await(first), KeyNotFoundError);
    EXPECT_THROW(Await(again), KeyNotFoundError);
    EXPECT_FALSE(Entities->TryGet(id));
    Red->ObjectTemplate = BuildCart;
    const auto better = Vehicles->CreateVehicleItem(Red, Entities, id);
    EXPECT_EQ(Await(better), Await(Vehicles->CreateVehicleItem(Red, Entities, id)));
    EXPECT_TRUE(Find());

    // The player leaves the server while a vehicle is being made.
    const EntityId late("entity-8-");
    const auto left = Vehicles->CreateVehicleItem(Red, Entities, late);
    Vehicles->Cleanup();
    EXPECT_THROW(Await(left), CancelledError);
    EXPECT_FALSE(Entities->TryGet(late));
}
