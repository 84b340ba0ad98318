#include "physics/BoxCollider.h"
#include "support/ReplaceService.h"
#include "things/dispensers/DropSpot.h"
#include "things/dispensers/HoldableDispenser.h"
#include "things/dispensers/HoldableInteractionContainer.h"
#include "things/dispensers/HoldableSource.h"
#include "things/dispensers/OutfitDispenser.h"
#include "things/slots/Grabbable.h"
#include "things/slots/InteractableSlotController.h"
#include "things/ThingsTest.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using InputSystem::WorldClick::Data::InteractionContext;
using testing::ElementsAre;
using testing::HasSubstr;
using WorldInteractions::DropSpot;

namespace {

void BuildDrinks(TagSystem::TagFilter& filter) {
    filter.TagFilters = {{nullptr, TagSystem::TagFilterRuleType::Include}};
}

void BuildPack(TagSystem::Tag& tag) {
    tag.Id = "pack";
    tag.Category = TagSystem::TagCategory::StorePack;
}

void BuildDrink(TagSystem::Tag& tag) {
    tag.Id = "drink";
}

class DispensersTest : public ThingsTest {
protected:
    // The labels of the thing's commands.
    static std::vector<std::string> CommandLabels(IClickableEntity& thing) {
        std::vector<std::string> labels;
        for (const auto& command : thing.Commands())
            labels.push_back(command->GetLocalizedLabel());
        return labels;
    }
};

}

TEST_F(DispensersTest, AMachineOffersTheItemsThatItsFilterAccepts) {
    Enter();
    Cup->_itemTags = {Ref(&AssetOf(BuildDrink))};
    AssetOf(BuildDrinks).TagFilters[0].Tag = Ref(&AssetOf(BuildDrink));
    Tap->_label = {"Take", "Take {0}"};
    auto& machine = NewNode("Machine").Add<WorldInteractions::HoldableInteractionContainer>();
    machine._command = Tap;
    machine._vendingMachineTagFilter = AssetOf(BuildDrinks);
    EXPECT_THAT(CommandLabels(machine), ElementsAre());
    Turn();
    EXPECT_THAT(CommandLabels(machine), ElementsAre("Take Cup"));
    Use(machine);
    TurnUntil([this] { return Held() == "Cup"; });

    SceneNode& node = NewNode("Crate");
    node.SetActive(false);
    auto& crate = node.Add<Entities::Clickable::HoldableSource>();
    crate._command = Tap;
    crate._toGive = Mug;
    node.SetActive(true);
    EXPECT_THAT(CommandLabels(crate), ElementsAre("Take Mug"));
    Use(crate);
    TurnUntil([this] { return Held() == "Mug"; });
}

TEST_F(DispensersTest, AnItemForSaleCanOnlyBeTakenByItsOwners) {
    using Shooter::Weapon::ItemCommandData;
    Enter();
    Mug->_itemTags = {Ref(&AssetOf(BuildPack))};
    Tap->_label = {"Take", "Take {0}"};
    const auto look = Make<Command>();
    look->_label = {"Look", "Look at {0}"};
    const auto entry = Make<ItemCommandData>();
    entry->_command = Tap;
    entry->_buyItemCommand = look;
    entry->_rentItemCommand = Make<Command>();
    entry->_rentItemCommand->_label = {"Rent", "Rent {0}"};
    entry->_offerId = "mugs";
    std::string given;
    entry->OnPerformed().Subscribe(
        [&](const auto& data) { given += data.Item->NameLocalizationKey().Key() + " of " + data.OfferId; });
    const auto use = [&](int item) -> std::string {
        entry->_itemId = item;
        entry->Init();
        if (!entry->InteractionCommand())
            return "";
        given.clear();
        entry->InteractionCommand()->Perform(
            *Make<InteractionContext>(nullptr, std::vector<Entities::Clickable::RayCastCollisionData>()));
        return entry->InteractionCommand()->GetLocalizedLabel();
    };
    EXPECT_EQ(use(99), "");
    EXPECT_EQ(use(Cup->Id()), "Take Cup");
    EXPECT_EQ(given, "Cup of mugs");
    entry->_itemId = Mug->Id();
    entry->Init();
    EXPECT_EQ(entry->InteractionCommand()->GetLocalizedLabel(), "Look at Mug");
    EXPECT_EQ(entry->InteractionCommandForRent()->GetLocalizedLabel(), "Rent Mug");
    const auto profile = Utils::ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile();
    profile->SetInventory(profile->Inventory() + ProfileSystem::Inventory::Contents{{Mug->Id(), 1}});
    EXPECT_EQ(use(Mug->Id()), "Take Mug");
    EXPECT_EQ(given, "Mug of mugs");
    EXPECT_FALSE(entry->InteractionCommandForRent());
}

TEST_F(DispensersTest, ADispenserSellsAndRentsWhatThePlayerDoesNotOwn) {
    using Shooter::Weapon::ItemCommandData;
    Enter();
    Mug->_itemTags = {Ref(&AssetOf(BuildPack))};
    const auto command = [](const char* label) {
        const auto made = Make<Command>();
        made->_label = {label, label};
        return made;
    };
    const auto entryFor = [&](int item) {
        const auto entry = Make<ItemCommandData>();
        entry->_command = command("Take {0}");
        entry->_buyItemCommand = command("Buy {0}");
        entry->_rentItemCommand = command("Rent {0}");
        entry->_itemId = item;
        entry->_offerId = "mugs";
        return entry;
    };
    SceneNode& node = NewNode("Cart");
    node.SetActive(false);
    auto& cart = node.Add<Shooter::Weapon::HoldableDispenser>();
    cart._commandData = {entryFor(Cup->Id()), entryFor(99), entryFor(Mug->Id())};
    node.SetActive(true);
    EXPECT_THAT(CommandLabels(cart), ElementsAre("Take Cup", "Buy Mug", "Rent Mug"));
    // Without an offer, the store can't sell or rent the item.
    for (const auto& entry : cart._commandData)
        entry->_offerId.clear();
    EXPECT_THAT(CommandLabels(cart), ElementsAre("Take Cup"));

    int requests = 0;
    Server.On("he", [&](const LocalServer::ReceivedEvent&) { ++requests; });
    Use(cart);
    EXPECT_EQ(requests, 1) << "however often it was tapped before";
}

TEST_F(DispensersTest, AnOutfitIsPutOnAtOnce) {
    using ItemSystem::Avatar::AvatarItem;
    const auto garment = [](int id, const char* slot) {
        const auto made = Make<AvatarItem>();
        made->SetId(id);
        made->WardrobeRecipeReference = {"", slot};
        return made;
    };
    const auto outfit = Make<ItemSystem::Outfit::OutfitItem>();
    outfit->SetId(9);
    outfit->OutfitParts = {3, 4};
    ReplaceService(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{
        {garment(1, "Hat"), garment(2, "Shoes"), garment(3, "Hat"), garment(4, "Coat"), outfit}}));
    const auto& player = Enter();
    SceneNode& node = NewNode("Stand");
    node.SetActive(false);
    auto& stand = node.Add<Shooter::Armor::OutfitDispenser>();
    const auto entry = Make<Shooter::Weapon::ItemCommandData>();
    entry->_command = Tap;
    entry->_itemId = outfit->Id();
    stand._commandData = {entry};
    node.SetActive(true);
    EXPECT_FALSE(player.IsPlayerUsingOutfit(*outfit));
    Use(stand);
    TurnUntil([&] { return player.IsPlayerUsingOutfit(*outfit); });
    EXPECT_THAT(*player.Profile()->EquippedItems(), ElementsAre(3, 4, 2)) << "in place of the other hat";
}

TEST_F(DispensersTest, TheHandMayBeEmptyWhenPuttingDownIsChosen) {
    auto& player = Enter();
    SceneNode& table = NewNode("Table");
    table.Transform().SetPosition({2, 0.5f, 0});
    table.Add<BoxCollider>();
    player.Hold(Cup->Id(), Analytics::GameAnalyticsEvent::HoldablesEvent::HoldableOriginType::Slot, true);
    TurnUntil([this] { return Held() == "Cup"; });
    Turn(Frame, 3);
    const auto click = Clicks.Begin(Camera::Main(), {{2, 5, 0}, -Axis::Up}, {});
    ASSERT_EQ(click->Candidates().size(), 1u);

    player.DestroyHoldable(true);
    TurnUntil([&] { return !player.IsHoldingSomething(); });
    const auto context =
        Make<InteractionContext>(nullptr, std::vector<Entities::Clickable::RayCastCollisionData>());
    EXPECT_NO_THROW(click->Candidates().front()->Perform(*context));
}

TEST_F(DispensersTest, ASurfaceReportsWhetherItAcceptsADroppedThing) {
    auto& player = Enter();
    Tap->_label = {"Drop", "Drop {0}"};
    SceneNode& counter = NewNode("Counter");
    counter.Transform().SetPosition({2, 0.5f, 0});
    counter.Add<BoxCollider>();
    auto& spot = counter.Add<DropSpot>();
    spot._dropCommand = Tap;
    Turn(Frame, 3);
    const Ray above{{2, 5, 0}, -Axis::Up};
    const Ray beside{{2, 0.5f, -5}, Axis::Forward};
    // Performs the counter's command at this place. Returns its label, or "".
    const auto drop = [&](const Ray& ray) -> std::string {
        const auto click = Clicks.Begin(Camera::Main(), ray, {});
        for (const auto& command : click->Candidates()) {
            if (!command->GetLocalizedLabel().starts_with("Drop"))
                continue;
            command->Perform(
                *Make<InteractionContext>(nullptr, std::vector<Entities::Clickable::RayCastCollisionData>()));
            return command->GetLocalizedLabel();
        }
        return "";
    };
    EXPECT_EQ(drop(above), "") << "the hand is empty";
    player.Hold(Cup->Id(), Analytics::GameAnalyticsEvent::HoldablesEvent::HoldableOriginType::Slot, true);
    TurnUntil([this] { return Held() == "Cup"; });
    EXPECT_EQ(drop(beside), "");

    std::string drops;
    spot.OnValidHoldableDropped().Subscribe(
        [&](const auto& held) { drops += "+" + held->Item->NameLocalizationKey().Key(); });
    spot.OnInvalidHoldableDropped().Subscribe(
        [&](const auto& held) { drops += "-" + held->Item->NameLocalizationKey().Key(); });
    EXPECT_EQ(drop(above), "Drop Cup");
    spot.AcceptedDroppableItems = {Mug->Id()};
    drop(above);
    spot.AcceptedDroppableItems.push_back(Cup->Id());
    drop(above);
    spot.UnacceptedDroppableItems = {Cup->Id()};
    drop(above);
    EXPECT_EQ(drops, "+Cup-Cup+Cup-Cup");
}

TEST_F(DispensersTest, AThingIsPutDownOnceAtTheLatestTap) {
    auto& player = Enter();
    const auto tap = [this](const Vector3& place) {
        return Clicks.Begin(nullptr, {place + Vector3(0, 5, 0), -Axis::Up}, {});
    };
    EXPECT_THAT(tap({1, 0, 1})->Candidates(), testing::IsEmpty()) << "there is nothing to put down";
    for (const Ref<HoldableItem>& item : {Cup, Mug}) {
        player.Hold(item->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
        TurnUntil([&] { return Held() == item->NameLocalizationKey().Key(); });
        Settle();
        const EntityId thing = *player.Holdable()->TryGetHeld();
        // The first press is never completed.
        tap({1, 0, 1});
        const auto press = tap({2, 0, 1});
        ASSERT_EQ(press->Candidates().size(), 1u);
        press->CompleteSingle();
        TurnUntil([this] { return Held().empty(); });
        const auto place = Entities->Get(thing)->GetComponent<Entities::Components::TransformComponent>();
        TurnUntil([&] { return Distance(place->Position(), {2, 0, 1}) < 0.01f; });
    }
    EXPECT_THAT(Logged(LogLevel::Exception), testing::Not(testing::Contains(HasSubstr("MissingReference"))));
}

TEST_F(DispensersTest, NothingIsPutDownBehindAWallOrOnATrigger) {
    auto& player = Enter();
    SceneNode& node = NewNode("Obstacle");
    node.Transform().SetPosition({2, 1, 0});
    auto& obstacle = node.Add<BoxCollider>();
    obstacle.SetSize({0.1f, 2, 4});
    player.Hold(Cup->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
    TurnUntil([this] { return Held() == "Cup"; });
    Turn(Frame, 3);
    const Ray slanting{{0, 3, 0}, Normalized(Vector3(3, -3, 0))};
    EXPECT_THAT(Clicks.Begin(nullptr, slanting, {})->Candidates(), testing::IsEmpty());

    obstacle.SetTrigger(true);
    Turn(Frame, 3);
    const Ray above{{2, 5, 0}, -Axis::Up};
    for (const Ray& ray : {slanting, above}) {
        const auto click = Clicks.Begin(nullptr, ray, {});
        ASSERT_EQ(click->Candidates().size(), 1u);
        EXPECT_NEAR(click->Candidates().front()->CurrentCollisionData.RaycastHit.Point.y, 0, 0.01f);
    }
}
