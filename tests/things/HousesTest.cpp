#include "engine/scene/Scene.h"
#include "engine/ui/Widgets.h"
#include "localization/TestTexts.h"
#include "physics/BoxCollider.h"
#include "protocol/entity.pb.h"
#include "protocol/onboarding.pb.h"
#include "things/houses/House.h"
#include "things/houses/HouseLock.h"
#include "things/houses/HouseLocker.h"
#include "things/houses/HouseOccupantView.h"
#include "things/houses/HouseSelectionParams.h"
#include "things/houses/HouseService.h"
#include "things/houses/Neighborhood.h"
#include "things/houses/OwnableHouse.h"
#include "things/property/Colorable.h"
#include "things/slots/SimpleSlot.h"
#include "things/ThingsTest.h"
#include "ui/toasts/ToastService.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/PublicOwnerComponent.h"
#include "world/entities/components/ViewComponent.h"
#include "world/items/ItemService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Behaviours::EntityBehaviour;
using Entities::Components::LockableComponent;
using Entities::Components::ViewComponent;
using ItemSystem::Houses::HouseItem;
using ItemSystem::Houses::TerrainType;
using Quenlow::Zimbary::InteractionReceiver;
using Quenlow::Zimbary::Gameplay::House::HouseConstruction;
using Quenlow::Zimbary::Gameplay::House::HouseLock;
using Quenlow::Zimbary::Gameplay::House::HouseLocker;
using Quenlow::Zimbary::Gameplay::House::HouseNameBillboard;
using Quenlow::Zimbary::Gameplay::House::HouseOccupantView;
using Quenlow::Zimbary::Gameplay::House::HouseService;
using Quenlow::Zimbary::Gameplay::House::LandPlot;
using Quenlow::Zimbary::Gameplay::House::Neighborhood;
using Quenlow::Zimbary::Gameplay::House::OutsideEntityTracker;
using Response = HouseService::HouseSpawnResponse;
using testing::ElementsAre;
using testing::IsEmpty;
using Utils::ServiceLocator;
using WorldInteractions::CommandBasedToggle;

namespace {

using HouseView = Quenlow::Zimbary::Gameplay::House::House;

void BuildToast(SceneNode& root) {
    auto& view = root.Add<ToastSystem::ToastView>();
    view._background = root.Add<UiImage>();
    view._icon = AddWidget<UiImage>(root, "Icon");
    view._showAnimation = root.Add<FadeTween>();
    view._messageText = AddWidget<UiText>(root, "Message");
}

void BuildInteractableToast(SceneNode& root) {
    root.Add<ToastSystem::InteractableToastView>();
}

void BuildToastCanvas(SceneNode& root) {
    root.Add<Canvas>();
}

void BuildToastLook(ToastSystem::ToastViewConfig& look) {
    look._durationInSeconds = 1;
}

void BuildToastLooks(ToastSystem::DefaultToastConfigs& configs) {
    using enum ToastSystem::DefaultToastType;
    configs._toastConfigs = {{Default, AssetOf(BuildToastLook)}, {Error, AssetOf(BuildToastLook)}};
}

void BuildCommand(Entities::Clickable::SerializedInteractionCommand&) {}

Ref<Entities::Clickable::SerializedInteractionCommand> TapCommand() {
    return Ref(&AssetOf(BuildCommand));
}

void BuildSwing(AnimatorController& controller) {
    controller.AddLayer("Whole").AddState("Still");
    controller.AddTrigger("Open");
    controller.AddTrigger("Close");
}

template <class T>
T& AddPart(SceneNode& house, const std::string& id) {
    SceneNode& node = house.AddChild(id);
    auto& entity = node.Add<EntityBehaviour>();
    entity._id = id;
    entity._manualRegister = true;
    auto& part = node.Add<T>();
    part._entity = entity;
    return part;
}

CommandBasedToggle& AddDoor(SceneNode& house) {
    auto& door = AddPart<CommandBasedToggle>(house, "door");
    auto& wing = door.Node().Add<InteractionReceiver>();
    wing._animator = door.Node().Add<Animator>();
    wing._animator->SetController(AssetOf(BuildSwing));
    wing._animation.Set(0, "Close");
    wing._animation.Set(1, "Open");
    door._receivers = {wing};
    door._command = TapCommand();
    return door;
}

HouseNameBillboard& AddBoard(SceneNode& house) {
    auto& board = house.AddChild("Board").Add<HouseNameBillboard>();
    board._playerName = board.Node().AddChild("Name").Add<WorldText>();
    board._terrainNumber = board.Node().AddChild("Number").Add<WorldText>();
    return board;
}

// A box with a door, a chair, a table and a switch for the lock.
void BuildBox(SceneNode& root) {
    auto& house = root.Add<HouseView>();
    house._entity = root.Add<EntityBehaviour>();
    root.Add<HouseOccupantView>();
    root.Add<Entities::Behaviours::OwnableHouse>();
    root.Add<Entities::Behaviours::Colorable>()._colorableView = house;
    auto& walls = root.AddChild("Walls").Add<MeshRenderer>();
    walls.SetSharedMaterial(Make<Material>());
    house._renderers = {walls};

    auto& rooms = root.AddChild("Rooms").Add<BoxCollider>();
    rooms.SetTrigger(true);
    rooms.SetCenter({0, 1.5f, 0});
    rooms.SetSize({4, 3, 4});
    house._tracker = rooms.Node().Add<OutsideEntityTracker>();
    SceneNode& outside = root.AddChild("Outside");
    outside.Transform().SetLocalPosition({0, 0, 6});
    house._safeRespawn = outside.Transform();

    CommandBasedToggle& door = AddDoor(root);
    auto& chair = AddPart<SlotSystem::SlotController>(root, "chair");
    chair._command = TapCommand();
    house._slots = {chair};
    SceneNode& table = root.AddChild("Table");
    table.Transform().SetLocalPosition({1.5f, 0.5f, 1.5f});
    table.Add<BoxCollider>().SetSize(Vector3(0.8f));
    house._ownables = {door.Node(), chair.Node()};
    auto& lock = root.Add<HouseLock>();
    lock._exteriorDoors = {door};
    auto& blocker = root.AddChild("Blocker").Add<BoxCollider>();
    blocker.SetEnabled(false);
    lock._locks = {blocker};
    root.AddChild("Locker").Add<HouseLocker>()._command = TapCommand();
    house._billboard = AddBoard(root);
}

void BuildNothing(SceneNode&) {}

class HousesTest : public ThingsTest {
protected:
    HousesTest() {
        ReplaceService(
            Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{{Box, Hut, Ruin, Cup}}));
        TestTexts::Use(R"(
            <s name="Cup">Cup</s>
            <s name="TerrainSlotScreenHouseNumber">No. {0}</s>
            <s name="TerrainSlotScreenVacancyInfo">Vacant</s>
            <s name="ToastHouseIsLocked">This House is locked!</s>
            <s name="ToastYourHouseLocked">Your House is locked!</s>
            <s name="ToastYourHouseUnlocked">Your House is unlocked!</s>)");
        using namespace ToastSystem;
        ServiceLocator::Add(Make<ToastService>(AssetOf(BuildToastLooks), TemplateOf<ToastView>(BuildToast),
            TemplateOf<InteractableToastView>(BuildInteractableToast), TemplateOf<Canvas>(BuildToastCanvas)));
        ServiceLocator::Add(Ref(&MakeCanvas("Screens").Node().Add<Quenlow::ScreenFlow::ScreenManager>()));
        ServiceLocator::Add(Houses = Make<HouseService>());
        ServiceLocator::Add<Entities::IItemSpawner<HouseItem>>(Houses);
        AddPlots();
    }

    // Lets another player build a house on the first plot.
    void BuildHouse(const Other& owner) {
        Server::Generated::CreateHouseRequest request;
        request.set_itemid(Box->Id());
        request.set_slotid(Plot(0).SlotId().ToString());
        owner.Send("chouse", request);
    }

    // Waits until the server has handled all that another player has sent.
    void WaitUntilHandled(const Other& player) {
        Server::Generated::CheckNicknameRequest last;
        last.set_nickname("anybody");
        Await(player.Server->SendRoomRequest<Server::Generated::CheckNicknameResponse>("ni", last));
    }

    static Ref<HouseItem> MakeItem(int id, BuildFunction build) {
        const auto item = Make<HouseItem>();
        item->SetId(id);
        item->ObjectTemplate = build;
        item->DefaultColor = {1, 0.2f, 0};
        return item;
    }

    // Adds two plots whose houses face right.
    void AddPlots() {
        SceneNode& street = NewNode("Street");
        street.SetActive(false);
        auto& neighborhood = street.Add<Neighborhood>();
        for (const float x : {20.0f, 40.0f}) {
            SceneNode& node = street.AddChild("Plot");
            node.Transform().SetLocalPosition({x, 0, 0});
            auto& plot = node.Add<LandPlot>();
            plot._construction = node.AddChild("Sign").Add<HouseConstruction>();
            plot._construction->_command = TapCommand();
            SceneNode& slot = node.AddChild("Slot");
            slot.Transform().SetRotation(FromEuler(0, 90, 0));
            slot.Add<SlotSystem::SimpleSlot>();
            plot._slot = slot.Add<EntityBehaviour>();
            plot._slot->_id = Format("plot{0}", x);
            plot._terrainObject = node.AddChild("Flowers");
            neighborhood._terrains.emplace_back(plot);
        }
        street.SetActive(true);
        Turn(Frame, 3);
    }

    LandPlot& Plot(int number) const { return *Houses->Terrains().at(static_cast<std::size_t>(number)); }

    // The player's house, or none.
    Handle<HouseView> HouseOf(const EntityId& owner) const {
        const EntityId* id = Houses->HouseByPlayer().Find(owner);
        return id ? Entities->Get(*id)->GetComponent<ViewComponent>()->Root->Get<HouseView>() : nullptr;
    }

    Handle<HouseView> WaitForHouse(const EntityId& owner) {
        TurnUntil([&] { return HouseOf(owner) && HouseOf(owner)->Node().Parent(); });
        Turn(Frame, 2);
        return HouseOf(owner);
    }

    void SendLock(const Other& owner, bool isLocked) {
        const EntityId house = HouseOf(owner.Entity)->Id();
        Server::Generated::UpdateLockableRequest request;
        request.set_entityid(house.ToString());
        request.set_locked(isLocked);
        owner.Send("ulock", request);
        TurnUntil(
            [&] { return Entities->Get(house)->GetComponent<LockableComponent>()->Lock() == isLocked; });
        Turn(Frame);
    }

    static std::string TextOf(const Component& house, const char* name) {
        return house.Node().FindDescendant(name)->Get<WorldText>()->Text();
    }

    // Lets the player put down a cup, and waits until everybody knows where it is.
    EntityId PutDown(const Vector3& place) {
        const auto player = Players->GetLocalPlayer();
        player->Hold(Cup->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
        TurnUntil([this] { return Held() == "Cup"; });
        const auto cup = Entities->Get(*player->Holdable()->TryGetHeld());
        player->ReleaseHeldAt(place);
        const auto position = cup->GetComponent<Entities::Components::TransformComponent>();
        TurnUntil([&] { return Held().empty() && Distance(position->Position(), place) < 0.01f; });
        return cup->Id();
    }

    EntityId PutOnTable(const HouseView& house) {
        return PutDown(house.Node().FindDescendant("Table")->Transform().Position() + Axis::Up * 0.4f);
    }

    // The texts of the visible toasts. Waits until the toasts have gone.
    std::vector<std::string> Toasts() {
        std::vector<std::string> texts;
        Part<Scenes>().VisitActive([&](const SceneNode& node) {
            if (const auto toast = node.Get<ToastSystem::ToastView>())
                texts.push_back(toast->_messageText->Text());
            return false;
        });
        Turn(0.5, 8);
        return texts;
    }

    const Ref<HouseItem> Box = MakeItem(1, BuildBox);
    const Ref<HouseItem> Hut = MakeItem(2, BuildBox);
    const Ref<HouseItem> Ruin = MakeItem(3, BuildNothing);
    Ref<HouseService> Houses;
};

}

TEST_F(HousesTest, APlayerBuildsLocksReplacesAndRemovesHisHouse) {
    auto& player = Enter();
    const EntityId& me = player.Entity()->Id();
    const LandPlot& plot = Plot(1);
    const SceneNode& sign = plot._construction->Node();
    EXPECT_EQ(Houses->RequestSpawn(*Box, plot.SlotId()), Response::Cooldown) << "The game has just begun.";
    Turn(10, 2);
    EXPECT_EQ(Houses->RequestSpawn(*Box, {}), Response::NoHouse);
    EXPECT_EQ(Houses->RequestSpawn(*Box, plot.SlotId()), Response::Success);
    const Handle<HouseView> house = WaitForHouse(me);
    EXPECT_EQ(house->Node().Parent(), &plot._slot->Node());
    EXPECT_EQ(house->Transform().Position(), Vector3(40, 0, 0));
    EXPECT_NEAR(house->Transform().Forward().x, 1, 1e-5f);
    EXPECT_EQ(Color32(house->_renderers[0]->OwnMaterial().MainColor()), Color32(255, 51, 0));
    EXPECT_EQ(TextOf(*house, "Number"), "No. 1");
    EXPECT_EQ(TextOf(*house, "Name"), "me#" + player.Profile()->NicknameHash());
    EXPECT_EQ(Map->GetHouseOwner(house->Id()), me);
    EXPECT_EQ(Houses->GetLocalUserTerrain().Get(), &plot);
    EXPECT_EQ(Houses->GetOwnerOfTerrain(plot.SlotId()), player.Profile());
    EXPECT_FALSE(Houses->GetOwnerOfTerrain(Plot(0).SlotId()));
    EXPECT_EQ(Houses->CurrentHouseItemId(), Box->Id());
    EXPECT_FALSE(sign.IsActive());
    EXPECT_TRUE(plot._terrainObject->IsActive()) << "It goes when the house can be seen.";
    Turn(0.25, 3);
    EXPECT_FALSE(plot._terrainObject->IsActive());
    // A house that is already visible is put on another plot.
    const auto slot = Entities->Get(Plot(0).SlotId())->GetComponent<Entities::Components::SlotComponent>();
    using Entities::Messages::SlotMessage;
    slot->Execute(*SlotMessage::CreatePair(Plot(0).SlotId(), house->Id(), true).Slot);
    EXPECT_FALSE(Plot(0)._terrainObject->IsActive());
    slot->Execute(*SlotMessage::CreatePair(Plot(0).SlotId(), house->Id(), false).Slot);
    EXPECT_TRUE(Plot(0)._terrainObject->IsActive());

    const auto door = house->Node().GetInChildren<CommandBasedToggle>();
    const auto& blocker = *house->Node().FindDescendant("Blocker")->Get<BoxCollider>();
    Use(*door);
    EXPECT_EQ(door->_receivers[0]->Mode(), 1);
    Use(*house->Node().GetInChildren<HouseLocker>());
    Settle();
    EXPECT_EQ(door->_receivers[0]->Mode(), 0);
    EXPECT_TRUE(blocker.IsEnabled());
    EXPECT_TRUE(door->Commands().empty());
    EXPECT_THAT(Toasts(), ElementsAre("Your House is locked!", "This House is locked!"));
    // Whoever gets in all the same is moved out.
    player.Root()->Transform().SetPosition({40, 0, 0});
    Turn(Frame, 4);
    EXPECT_NEAR(player.Root()->Transform().Position().x, 46, 0.1f);
    // The door still lets out whoever was inside before.
    const auto keys = house->Node().GetInChildren<HouseLocker>();
    Use(*keys);
    player.Root()->Transform().SetPosition({40, 0, 0});
    Turn(Frame, 4);
    Use(*keys);
    EXPECT_THAT(Toasts(), ElementsAre("Your House is unlocked!", "Your House is locked!"));
    EXPECT_NEAR(player.Root()->Transform().Position().x, 40, 0.1f);
    EXPECT_TRUE(door->Commands().empty());
    Settle();
    EXPECT_NEAR(player.Root()->Transform().Position().x, 46, 0.1f);
    EXPECT_THAT(Toasts(), IsEmpty());
    Use(*keys);
    EXPECT_FALSE(blocker.IsEnabled());
    EXPECT_THAT(Toasts(), ElementsAre("Your House is unlocked!"));
    Use(*door);
    EXPECT_EQ(door->_receivers[0]->Mode(), 1);

    // Replacing a house moves a player inside out of it.
    player.Root()->Transform().SetPosition({40, 0, 0});
    Turn(Frame, 4);
    EXPECT_TRUE(house->_tracker->LocalPlayerIsInside());
    Turn(20);
    EXPECT_EQ(Houses->RequestSpawn(*Hut, {}), Response::ChangeHouse);
    EXPECT_EQ(Await(Houses->SendChangeHouse(Hut), Frame), Response::Success);
    const Handle<HouseView> second = WaitForHouse(me);
    EXPECT_FALSE(house);
    EXPECT_EQ(Houses->GetLocalUserTerrain().Get(), &plot);
    EXPECT_EQ(Houses->CurrentHouseItemId(), Hut->Id());
    EXPECT_TRUE(Houses->IsOnCooldown());
    EXPECT_NEAR(player.Root()->Transform().Position().x, 46, 0.1f);

    Houses->DestroyHouse();
    Settle();
    EXPECT_FALSE(Houses->LocalPlayerHasHouse());
    EXPECT_TRUE(Map->GetHouses().IsEmpty());
    EXPECT_TRUE(sign.IsActive());
    EXPECT_TRUE(plot._terrainObject->IsActive());
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HousesTest, NewcomersSeeTheHousesOfOthers) {
    const Other owner = Join("owner");
    BuildHouse(owner);
    auto& player = Enter();
    const Handle<HouseView> house = WaitForHouse(owner.Entity);
    EXPECT_EQ(TextOf(*house, "Number"), "No. 0");
    EXPECT_EQ(TextOf(*house, "Name"), "owner#" + Meet(owner).Profile()->NicknameHash());
    EXPECT_FALSE(Houses->LocalPlayerHasHouse());

    const auto chair = house->_slots[0];
    Use(*chair);
    EXPECT_EQ(player.Root()->Parent(), &chair->Node());
    SendLock(owner, true);
    const auto door = house->Node().GetInChildren<CommandBasedToggle>();
    EXPECT_TRUE(door->Commands().empty());
    EXPECT_THAT(Toasts(), ElementsAre("This House is locked!"));
    // The house goes with its owner.
    owner.Server->Disconnect();
    TurnUntil([&] { return !house; });
    Turn(Frame, 3);
    EXPECT_EQ(player.Root()->Parent(), nullptr);
    EXPECT_FALSE(player.Root()->IsAsleep());
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HousesTest, WhatHasBeenPutDownInAHouseGoesWithIt) {
    auto& player = Enter();
    Turn(10, 2);
    Houses->RequestSpawn(*Box, Plot(1).SlotId());
    Handle<HouseView> house = WaitForHouse(player.Entity()->Id());
    EntityId onTable = PutOnTable(*house);
    const EntityId outside = PutDown({30, 0, 0});
    Turn(20);
    // A house on another plot replaces the first one.
    Houses->RequestSpawn(*Box, Plot(0).SlotId());
    TurnUntil([&] { return !house; });
    house = WaitForHouse(player.Entity()->Id());
    TurnUntil([&] { return !Entities->TryGet(onTable); });

    onTable = PutOnTable(*house);
    Houses->DestroyHouse();
    TurnUntil([&] { return !house && !Entities->TryGet(onTable); });
    EXPECT_TRUE(Entities->TryGet(outside));
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HousesTest, AnotherPlayerClearsAwayWhatLayInAHouseOnlyIfItsOwnerHasLeft) {
    const Other owner = Join("owner");
    BuildHouse(owner);
    Enter();
    Meet(owner);
    Handle<HouseView> house = WaitForHouse(owner.Entity);
    const EntityId first = PutOnTable(*house);
    Server::Generated::DestroyHouse removal;
    removal.set_entityid(house->Id().ToString());
    owner.Send("dh", removal);
    TurnUntil([&] { return !house; });
    Turn(1, 3);
    Settle();
    EXPECT_TRUE(Entities->TryGet(first)) << "That is up to the owner's client, which the test plays.";

    BuildHouse(owner);
    house = WaitForHouse(owner.Entity);
    const EntityId second = PutOnTable(*house);
    owner.Server->Disconnect();
    TurnUntil([&] { return !house; });
    TurnUntil([&] { return !Entities->TryGet(second); }, Frame);
}

TEST_F(HousesTest, ClearingAwayEndsWhenThePlayerChangesTheServer) {
    const Other owner = Join("owner");
    // Somebody must stay, or the room would go with everything in it.
    Join("neighbour");
    BuildHouse(owner);
    Enter();
    Meet(owner);
    const Handle<HouseView> house = WaitForHouse(owner.Entity);
    const EntityId cup = PutOnTable(*house);
    owner.Server->Disconnect();
    TurnUntil([&] { return !house; });
    // On the next server, there is a thing with the same id.
    LogIn();
    Turn(1, 3);
    Settle();
    EXPECT_TRUE(Entities->TryGet(cup));
}

TEST_F(HousesTest, APlayerIsToldIfAnotherOneGetsThePlotFirst) {
    Enter();
    const Other owner = Join("owner");
    Turn(10, 2);
    BuildHouse(owner);
    WaitUntilHandled(owner);
    EXPECT_EQ(Houses->RequestSpawn(*Box, Plot(0).SlotId()), Response::Success);
    WaitForHouse(owner.Entity);
    EXPECT_THAT(Toasts(), ElementsAre("This place is taken"));
    EXPECT_FALSE(Houses->LocalPlayerHasHouse());
}

TEST_F(HousesTest, AHouseStaysUntilItsOwnerRemovesIt) {
    const EntityId& me = Enter().Entity()->Id();
    const Other visitor = Join("visitor");
    Turn(10, 2);
    // Until the house appears, the button can be pressed again.
    Houses->RequestSpawn(*Box, Plot(0).SlotId());
    Houses->RequestSpawn(*Hut, Plot(0).SlotId());
    Settle();
    const Handle<HouseView> house = WaitForHouse(me);
    EXPECT_EQ(Houses->CurrentHouseItemId(), Box->Id());

    using namespace Server::Generated;
    DestroyHouse removal;
    removal.set_entityid(house->Id().ToString());
    visitor.Send("dh", removal);
    EntityDestroyed end;
    end.set_entityid(house->Id().ToString());
    visitor.Send("ied", end);
    WaitUntilHandled(visitor);
    Settle();
    EXPECT_TRUE(house);
}

TEST_F(HousesTest, BuildingOnAnotherPlotFreesTheFormerOne) {
    const EntityId& me = Enter().Entity()->Id();
    Turn(10, 2);
    Houses->RequestSpawn(*Box, Plot(0).SlotId());
    const Handle<HouseView> former = WaitForHouse(me);
    Turn(20);
    EXPECT_EQ(Houses->RequestSpawn(*Hut, Plot(1).SlotId()), Response::Success);
    TurnUntil([&] { return !former; });
    WaitForHouse(me);
    EXPECT_EQ(Houses->GetLocalUserTerrain().Get(), &Plot(1));
    EXPECT_EQ(Houses->CurrentHouseItemId(), Hut->Id());
    EXPECT_EQ(Map->GetHouses().Count(), 1u);
    EXPECT_TRUE(Plot(0)._construction->Node().IsActive());
    EXPECT_TRUE(Plot(0)._terrainObject->IsActive());
}

TEST_F(HousesTest, ALockedHouseIsAlsoLockedForNewcomers) {
    const Other owner = Join("owner");
    BuildHouse(owner);
    Server::Generated::UpdateLockableRequest lock;
    // The id that the server gives to the first entity that a player creates.
    lock.set_entityid("entity-1-");
    lock.set_locked(true);
    owner.Send("ulock", lock);
    Enter();
    const Handle<HouseView> house = WaitForHouse(owner.Entity);
    EXPECT_TRUE(Entities->Get(house->Id())->GetComponent<LockableComponent>()->Lock());
    EXPECT_TRUE(house->Node().FindDescendant("Blocker")->Get<BoxCollider>()->IsEnabled());
    EXPECT_FALSE(house->Node().GetInChildren<CommandBasedToggle>()->Enabled);
    EXPECT_FALSE(Plot(0)._construction->Node().IsActive());
    Turn(0.25, 4);
    EXPECT_FALSE(Plot(0)._terrainObject->IsActive());
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HousesTest, AHouseCanBeRemovedAfterThePlayerInsideIt) {
    auto& player = Enter();
    Turn(10, 2);
    Houses->RequestSpawn(*Box, Plot(0).SlotId());
    const Handle<HouseView> house = WaitForHouse(player.Entity()->Id());
    player.Root()->Transform().SetPosition({20, 0, 0});
    Turn(Frame, 4);
    EXPECT_TRUE(house->_tracker->LocalPlayerIsInside());
    Entities->RemoveAllEntities();
    Turn(Frame, 2);
    EXPECT_FALSE(house);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HousesTest, TheBoardShowsOnlyTheCurrentOwner) {
    using namespace Entities::Components;
    const EntityId& me = Enter().Entity()->Id();
    const auto ownership = Make<PublicOwnerComponent>(std::nullopt);
    Entities->RegisterEntity(EntityId("house"), EntitySystem::Components{ownership});
    SceneNode& house = NewNode("House");
    HouseNameBillboard& board = AddBoard(house);
    board.Initialize(EntityId("house"));
    EXPECT_EQ(TextOf(board, "Name"), "Vacant");
    const auto sell = [&](const EntityId& owner) {
        ownership->Execute(*Make<Entities::Messages::PublicOwnerMessage>(EntityId("house"), owner));
        Turn(Frame, 2);
    };
    sell(EntityId("late"));
    sell(me);
    const std::string mine = TextOf(board, "Name");
    EXPECT_THAT(mine, testing::StartsWith("me#"));
    const auto late = Make<AvatarComponent>(ProfileSystem::UserId("late"));
    Entities->RegisterEntity(EntityId("late"), EntitySystem::Components{late})->Initialized = true;
    Turn(Frame, 2);
    EXPECT_EQ(TextOf(board, "Name"), mine);
}

TEST_F(HousesTest, AHouseThatIsNoLongerWantedIsNotBuilt) {
    Enter();
    const EntityId id("house");
    const auto isBuilt = [&] {
        const auto actor = Entities->TryGet(id);
        return actor && !actor->Components().empty();
    };
    // The house is removed while its template loads.
    const auto removed = Houses->CreateHouseItem(Box, Entities, id);
    Entities->RemoveEntity(id);
    EXPECT_FALSE(Await(removed));
    EXPECT_FALSE(isBuilt());

    // Construction also stops when the player leaves the server.
    const auto left = Houses->CreateHouseItem(Box, Entities, id);
    Houses->Cleanup();
    EXPECT_THROW(Await(left), CancelledError);
    EXPECT_FALSE(isBuilt());

    // A failed construction fails for all callers that wait for it, and can be repeated.
    const auto failed = Houses->CreateHouseItem(Ruin, Entities, id);
    const auto again = Houses->CreateHouseItem(Ruin, Entities, id);
    EXPECT_ANY_THROW(Await(failed));
    EXPECT_ANY_THROW(Await(again));
    const auto built = Houses->CreateHouseItem(Box, Entities, id);
    const auto same = Houses->CreateHouseItem(Box, Entities, id);
    EXPECT_EQ(Await(built), Await(same));
    EXPECT_TRUE(isBuilt());
}
