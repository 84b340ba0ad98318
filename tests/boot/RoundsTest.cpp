#include "content/parcels/Rounds.h"
#include "activities/delivery/DeliveryActivity.h"
#include "activities/delivery/DeliveryMinigameService.h"
#include "activities/delivery/hud/DeliveryIconHolder.h"
#include "activities/delivery/hud/DeliveryQuitButton.h"
#include "activities/zones/ZoneIdentifier.h"
#include "boot/InWorldTest.h"
#include "engine/device/Files.h"
#include "engine/values/Random.h"
#include "physics/BoxCollider.h"
#include "player/minimap/MapService.h"
#include "things/slots/SlotController.h"
#include "ui/toasts/ToastService.h"

#include <fstream>

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Content::Parcels::DeliveryActivityConfig;
using Delivery::DeliveryActivity;
using Delivery::DeliveryMinigameService;
using Delivery::DeliverySpot;
using Entities::EntityId;
using Entities::EntitySystem;
using Entities::Components::TransformComponent;
using Minimap::MapService;
using Quenlow::Zimbary::Tools::ZoneIdentifier;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A player who makes deliveries for the postwoman.
class RoundsTest : public InWorldTest {
protected:
    static DeliveryActivity& Postwoman() { return *FindAny<DeliveryActivity>(); }

    static bool IsRunning() { return ServiceLocator::Get<DeliveryMinigameService>()->IsRunning(); }

    static bool HoldsSomething() { return static_cast<bool>(Player().HoldableInHand()); }

    // Taps twice, as impatient players do.
    void AskPostwoman() {
        const SceneNode& talk = *Thing("Postwoman").FindDescendant("Talk");
        StandBefore(talk, {0.2f, 0, -2.6f});
        const Vector3 spot = talk.Transform().ToWorld({0.2f, 1, -0.3f});
        Click(Vector2(Camera::Main()->WorldToScreen(spot)));
        Tap(spot);
    }

    // Asks the postwoman for a delivery round, which will be this one.
    void RequestRound(void (*round)(DeliveryActivityConfig&)) {
        Postwoman()._availableDeliveries = {AssetOf(round)};
        AskPostwoman();
        WaitForScreen("Round");
    }

    void Begin(void (*round)(DeliveryActivityConfig&)) {
        RequestRound(round);
        Press("Start");
        WaitForScreen("HUD");
    }

    static std::vector<Handle<DeliverySpot>> OpenDoors() {
        std::vector<Handle<DeliverySpot>> doors = Postwoman()._spots;
        std::erase_if(doors, [](const auto& door) { return !door->Node().IsActive(); });
        return doors;
    }

    // Moves the player to the middle of a place's trigger.
    void GoTo(const Component& place) {
        const Vector3 middle = place.Get<BoxCollider>()->Center() * Vector3(1, 0, 1);
        Player().TeleportTo(place.Transform().ToWorld(middle) + Axis::Up * 0.3f, Axis::Forward).Forget();
        Turn(SecondsPerFrame, 10);
    }

    // Lets the next number that the game draws below the limit be this one.
    static void DrawNext(int number, int limit) {
        std::uint32_t seed = 0;
        while (Random(seed).Range(0, limit) != number)
            ++seed;
        Random::Shared() = Random(seed);
    }

    static std::string Score() { return TextOf("Score", "Number"); }

    static int CountCheckMarks() {
        int count = 0;
        for (const auto& slot : FindAll<Delivery::DeliveryIconHolder>())
            count += slot->_doneAnimation && slot->_doneAnimation->IsActive();
        return count;
    }

    // The analytics events about rounds that have ended.
    static std::vector<std::string> Reports() {
        std::vector<std::string> reports;
        std::ifstream file(DataFolder() + "/events.log");
        for (std::string line; std::getline(file, line);) {
            if (const auto start = line.find("delivery_activity_finish"); start != std::string::npos)
                reports.push_back(line.substr(start));
        }
        return reports;
    }
};

}

TEST_F(RoundsTest, LettersGoToAllDoorsAndTheRoundEndsAsCompleted) {
    const auto map = ServiceLocator::Get<MapService>();
    EXPECT_EQ(map->GetQuests().Count(), 1);
    Begin(Content::Parcels::BuildLettersRound);
    TurnUntil(HoldsSomething, SecondsPerFrame);
    EXPECT_EQ(map->GetDeliverySpots().Count(), 5);
    for (int delivered = 1; delivered <= 5; ++delivered) {
        const Handle<DeliverySpot> door = OpenDoors().front();
        GoTo(*door);
        EXPECT_EQ(Score(), ToText(delivered));
        EXPECT_EQ(CountCheckMarks(), delivered);
        if (delivered == 3) {
            // A new HUD is made after the map.
            Press("Expand");
            WaitForScreen("Map");
            Press("Close");
            WaitForScreen("HUD");
            EXPECT_EQ(Score(), "3");
            EXPECT_EQ(CountCheckMarks(), 3);
        }
    }
    EXPECT_TRUE(Find("Feast"));
    EXPECT_TRUE(IsRunning());
    const DeliverySpot& last = *OpenDoors().front();
    GoTo(*Postwoman()._start);
    GoTo(last);
    EXPECT_EQ(Score(), "5") << "no more than that is wanted";
    TurnUntil([] { return !IsRunning() && !HoldsSomething(); }, SecondsPerFrame);
    EXPECT_THAT(OpenDoors(), IsEmpty());
    EXPECT_TRUE(map->GetDeliverySpots().IsEmpty());
    EXPECT_EQ(Score(), "");
    TurnUntil([] { return !Reports().empty(); }, SecondsPerFrame);
    EXPECT_THAT(Reports(), ElementsAre(AllOf(HasSubstr("Boolean:True"), HasSubstr("Integer:5"))));
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(RoundsTest, ARoundThatIsLateOrGivenUpCanBeTriedAgain) {
    // A cancelled round has not begun.
    RequestRound(Content::Parcels::BuildIceCreamRound);
    Press("Cancel");
    WaitForScreen("HUD");
    EXPECT_FALSE(IsRunning());

    Begin(Content::Parcels::BuildIceCreamRound);
    TurnUntil(HoldsSomething, SecondsPerFrame);
    EXPECT_THAT(TextOf("Timer", "Time"), HasSubstr("01:"));
    for (int i = 0; i < 2; ++i) {
        ASSERT_EQ(OpenDoors().size(), 1u);
        const Handle<DeliverySpot> door = OpenDoors().front();
        const std::vector<Handle<DeliverySpot>>& all = Postwoman()._spots;
        DrawNext(static_cast<int>(std::ranges::find(all, door) - all.begin()), static_cast<int>(all.size()));
        door->OnTriggerEntered(*Player().Root()->GetInChildren<Collider>());
        EXPECT_EQ(Score(), ToText(i + 1));
        EXPECT_FALSE(door->Node().IsActive()) << "the next one is another, even if this one is drawn";
    }
    EXPECT_FALSE(Find("Hurry"));
    AssetOf(Content::Parcels::BuildIceCreamRound).TimeToDeliver = 12;
    TurnUntil([] { return static_cast<bool>(Find("Hurry")); }, SecondsPerFrame);
    EXPECT_TRUE(IsRunning());
    TurnUntil([] { return !IsRunning() && !HoldsSomething(); }, SecondsPerFrame);
    TurnUntil([] { return TextOf("Message").starts_with("Time's up!"); }, SecondsPerFrame);
    TurnUntil([] { return TextOf("Message").empty(); }, SecondsPerFrame);

    // The button that puts the held thing away asks first.
    Begin(Content::Parcels::BuildNewspapersRound);
    EXPECT_FALSE(HoldsSomething());
    GoTo(*OpenDoors().front());
    EXPECT_THAT(TextOf("Message"), HasSubstr("Your hands are empty"));
    EXPECT_LT(Find("Message")->Require<Rectangle>().WorldCorners()[2].y,
        Find("Score")->Parent()->Require<Rectangle>().WorldCorners()[0].y)
        << "The toast hangs below the round's panel.";
    EXPECT_EQ(Score(), "0");
    const SceneNode& pile = Thing("Newspapers");
    StandBefore(pile, {0, 0, -1.6f});
    Tap(pile.Transform().Position() + Vector3(0, 0.2f, 0));
    TurnUntil(HoldsSomething, SecondsPerFrame);
    EXPECT_FALSE(Find("Newspapers"));
    Press("Away");
    TurnUntil([] { return CanPress("Accept"); }, SecondsPerFrame);
    EXPECT_TRUE(IsRunning() && HoldsSomething());
    Press("Accept");
    TurnUntil([] { return !IsRunning() && !HoldsSomething(); }, SecondsPerFrame);
    EXPECT_EQ(Score(), "");
    TurnUntil([] { return Reports().size() >= 2; }, SecondsPerFrame);
    EXPECT_THAT(Reports(), ElementsAre(AllOf(HasSubstr("Boolean:False"), HasSubstr("Integer:2")),
                               AllOf(HasSubstr("Boolean:False"), HasSubstr("Integer:0"))));
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(RoundsTest, ThePostwomanReplacesLostLetters) {
    Begin(Content::Parcels::BuildLettersRound);
    TurnUntil(HoldsSomething, SecondsPerFrame);
    // A double click seats the player. It doesn't also put down what he holds.
    const SceneNode& chairs = Thing("Chairs");
    const SceneNode& seat = *chairs.FindDescendant("Seat");
    StandBefore(chairs, {0, 0, -1.2f});
    const Vector2 spot(Camera::Main()->WorldToScreen(seat.Transform().Position()));
    Click(spot);
    TurnUntil([&] { return Player().Root()->Parent() == &seat; });
    Click(spot);
    Turn(SecondsPerFrame, 40);
    EXPECT_TRUE(HoldsSomething());
    Type({"space"});
    TurnUntil([] { return !Player().Root()->Parent(); }, SecondsPerFrame);

    Player().ReleaseHeldAt(Player().Root()->Transform().Position());
    TurnUntil([] { return !HoldsSomething(); }, SecondsPerFrame);
    GoTo(*OpenDoors().front());
    EXPECT_THAT(TextOf("Message"), HasSubstr("from the postwoman's cart"));
    AskPostwoman();
    TurnUntil(HoldsSomething, SecondsPerFrame);
    GoTo(*OpenDoors().front());
    EXPECT_EQ(Score(), "1");

    // A double click on the cross asks once.
    const auto toasts = ServiceLocator::Get<ToastSystem::ToastService>();
    TurnUntil([&] { return toasts->ToastCount() == 0; }, SecondsPerFrame);
    const Handle<SceneNode> cross = FindAny<Delivery::DeliveryQuitButton>()->_button->Node();
    Click(*cross->Get<TweenButton>());
    Click(*cross->Get<TweenButton>());
    Turn(SecondsPerFrame, 5);
    EXPECT_EQ(toasts->ToastCount(), 1);
    Press("Accept");
    TurnUntil([] { return !IsRunning() && !HoldsSomething(); }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(RoundsTest, TheBusWaitsForTheEndOfTheRoundAndLeadsToTheOtherStop) {
    Begin(Content::Parcels::BuildLettersRound);
    const auto game = ServiceLocator::Get<GameController>();
    const int theme = game->CurrentTheme();
    GoTo(*Thing("Doorway").Get<ZoneIdentifier>());
    EXPECT_TRUE(IsRunning());
    EXPECT_EQ(FrontScreen(), "HUD");
    // He waits in the bus, which then leaves.
    Postwoman().LeaveMinigame(false);
    const std::vector<std::string> stops{"bus-square", "bus-street"};
    for (const std::string& destination : {stops[1], stops[0]}) {
        const Handle<SceneNode> town = FindNode("Fountain");
        const auto doorways = FindAll<ZoneIdentifier>();
        const auto doorway = std::ranges::find(doorways, destination, &ZoneIdentifier::_spawnId);
        ASSERT_NE(doorway, doorways.end());
        GoTo(**doorway);
        TurnUntil([&] { return !town; }, SecondsPerFrame);
        WaitForScreen("HUD");
        WaitForPlayer();
        Turn(SecondsPerFrame, 60);
        const auto stop = ServiceLocator::Get<EntitySystem>()->Get(EntityId(destination));
        EXPECT_LT(Distance(Player().Root()->Transform().Position(),
                      stop->GetComponent<TransformComponent>()->Position()),
            0.3f)
            << "he is not sent back";
        TurnUntil([&] { return game->CurrentTheme() == theme; }, SecondsPerFrame);
    }
    EXPECT_EQ(ServiceLocator::Get<MapService>()->GetQuests().Count(), 1);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(RoundsTest, TheBusDoesNotFetchAPlayerWhoHasTakenASeatMeanwhile) {
    Begin(Content::Parcels::BuildLettersRound);
    GoTo(*Thing("Doorway").Get<ZoneIdentifier>());
    const Vector3 place = Player().Root()->Transform().Position();
    const auto seat = Thing("Chairs").FindDescendant("Seat")->Get<SlotSystem::SlotController>();
    seat->Sit();
    TurnUntil([] { return Player().Root()->Parent() != nullptr; }, SecondsPerFrame);
    const Handle<SceneNode> town = FindNode("Fountain");
    Postwoman().LeaveMinigame(false);
    Turn(0.1, 80);
    EXPECT_TRUE(town);
    // Whoever gets up in the doorway is still there.
    seat->SafeRespawn()->SetPosition(place);
    Type({"space"});
    TurnUntil([&] { return !town; }, 0.1);
}
