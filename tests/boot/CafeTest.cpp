#include "avatar/screens/AvatarRenderView.h"
#include "boot/InWorldTest.h"
#include "content/sounds/Sounds.h"
#include "engine/device/Files.h"
#include "localization/LocalizationService.h"
#include "physics/BoxCollider.h"
#include "protocol/entity.pb.h"
#include "session/features/ActivityFeature.h"
#include "things/dispensers/TimedHoldableSource.h"
#include "ui/toasts/ToastService.h"
#include "world/entities/components/NameplateComponent.h"
#include "world/entities/components/WishComponent.h"
#include "world/profile/PrivateProfileService.h"

#include <fstream>

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace std::chrono_literals;
using Entities::Clickable::TimedHoldableSource;
using Entities::Components::WishComponent;
using InputSystem::WorldClick::Data::IWorldClick;

namespace {

// A player who works at the café, or is a guest there.
class CafeTest : public InWorldTest {
protected:
    static bool WearsApron() { return Player().CharacterView()->GetCurrentItemOnSlot("Apron") != nullptr; }

    void TakeJob() {
        const SceneNode& entry = *Thing("WorkClothes").FindDescendant("Entry");
        Player().TeleportTo(entry.Transform().ToWorld({0, 0.1f, -0.6f}), Axis::Forward).Forget();
        WaitForScreen("Job");
        Press("Start");
        WaitForScreen("HUD");
        TurnUntil([] { return Player().ActivityTracker()->IsInPaidShift(); }, SecondsPerFrame);
    }

    // Starts the machine, and returns while it is working.
    void Brew(const std::string& label) {
        const SceneNode& machine = Thing("CoffeeMachine");
        StandBefore(machine, {0, 0.05f, -0.4f});
        Choose(machine.Transform().ToWorld({0, 1.2f, 0.5f}), label);
        TurnUntil([&] { return Player().Root()->Parent() == &machine && Held() == "Jug"; }, SecondsPerFrame);
    }

    static int Gems() {
        return ServiceLocator::Get<ProfileSystem::PrivateProfileService>()
            ->Profile()
            ->Wallet()[WalletSystem::Currency::HardCurrency];
    }

    static int CountEvents(const std::string& name) {
        std::ifstream file(DataFolder() + "/events.log");
        int count = 0;
        for (std::string line; std::getline(file, line);)
            count += line.find(name) != std::string::npos;
        return count;
    }
};

}

TEST_F(CafeTest, AWaiterServesAGuestAndIsPaidWhenHeLeaves) {
    const int before = Gems();
    EXPECT_FALSE(WearsApron());
    TakeJob();
    TurnUntil(WearsApron, SecondsPerFrame);
    EXPECT_FALSE(
        Thing("Shift").FindDescendant("Clock")->FindDescendant("Time")->Get<UiText>()->Text().empty());

    Brew("Make: Coffee");
    EXPECT_TRUE(IsHeard(AssetOf(Content::BuildGurgle)));
    EXPECT_FALSE(IsHeard(AssetOf(Content::BuildDing)));
    TurnUntil([] { return Held() == "Coffee"; }, SecondsPerFrame);
    EXPECT_FALSE(Player().Root()->Parent()) << "he has his place back";
    TurnUntil([] { return IsHeard(AssetOf(Content::BuildDing)); }, SecondsPerFrame);
    EXPECT_FALSE(IsHeard(AssetOf(Content::BuildGurgle)));
    Turn(SecondsPerFrame, 30);

    // A guest who stands at the counter already, and always wants the same drink.
    const SceneNode& counter = *Thing("Cafe").FindDescendant("Top");
    const auto spot = counter.Transform().Position();
    const Vector3 outside = Thing("Cafe").Transform().ToWorld({0.5f, 0, -3});
    const LocalServer::Point front{outside.x, outside.y, outside.z};
    const LocalServer::Venue place{.Waypoints = {front},
        .Bar = LocalServer::Venue::Counter{
            {spot.x, spot.y, spot.z}, {front}, {Player().HoldableInHand()->Item->Id()}, 1}};
    const auto guest = Servers.CreatePlayer(place, 1);
    double time = 0;
    const auto wish = [&]() -> int {
        guest->Update(time += SecondsPerFrame);
        for (const auto& [id, player] : ServiceLocator::Get<PlayerService>()->PlayersByUserId()) {
            if (player->Entity() != Player().Entity())
                return player->Entity()->GetComponent<WishComponent>()->WishedItem();
        }
        return 0;
    };
    TurnUntil([&] { return wish() > 0; }, SecondsPerFrame);

    StandBefore(Thing("Cafe"), {0.4f, 0.15f, 0.3f});
    Tap(Thing("Cafe").Transform().ToWorld({0.4f, 1.17f, -1.65f}));
    TurnUntil([&] { return wish() <= 0; }, SecondsPerFrame);
    EXPECT_EQ(Held(), "");

    Servers.Tick(2min);
    Player().ActivityTracker()->AddTime(125);
    const int theme = ServiceLocator::Get<GameController>()->CurrentTheme();
    const SceneNode& doorway = Thing("Doorway");
    const Vector3 step = doorway.Get<BoxCollider>()->Center() * Vector3(1, 0, 1) + Axis::Up * 0.3f;
    Player().TeleportTo(doorway.Transform().ToWorld(step), Axis::Forward).Forget();
    WaitForScreen("End of job");
    EXPECT_EQ(TextOf("Amount"), "20/50");
    Press("Confirm");
    const double leaving = Clock::RealTime();
    WaitForScreen("Loading");
    EXPECT_LT(Clock::RealTime() - leaving, 3) << "The HUD doesn't wait for the player who leaves.";
    TurnUntil([&] { return Gems() == before + 20; }, SecondsPerFrame);
    WaitForScreen("HUD");
    WaitForPlayer();
    Turn(SecondsPerFrame, 60);
    EXPECT_EQ(CountEvents("activity_end"), 1);
    EXPECT_TRUE(Thing("WorkClothes").IsActive());
    EXPECT_FALSE(WearsApron());
    TurnUntil(
        [&] { return ServiceLocator::Get<GameController>()->CurrentTheme() == theme; }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(CafeTest, EachMinutesPayIsShownOnce) {
    TakeJob();
    Player().ActivityTracker()->AddTime(58);
    TurnUntil([] { return Find("Earning") != nullptr; }, SecondsPerFrame);
    TurnUntil([] { return !Find("Earning"); }, SecondsPerFrame);
    Press("Vehicles");
    WaitForScreen("Vehicles");
    Type({"escape"});
    WaitForScreen("HUD");
    Turn(SecondsPerFrame, 5);
    EXPECT_FALSE(Find("Earning"));
}

TEST_F(CafeTest, ABellRingsOnceAtTheEndOfAShift) {
    TakeJob();
    Turn(SecondsPerFrame, 5);
    auto& tracker = *Player().ActivityTracker();
    tracker.AddTime(static_cast<float>(tracker.MaximumPaidPeriodInSeconds()) - 1);
    const auto isRinging = [] { return IsHeard(AssetOf(Content::BuildClosingBell)); };
    EXPECT_FALSE(isRinging());
    TurnUntil(isRinging, SecondsPerFrame);
    TurnUntil([&] { return !isRinging(); }, SecondsPerFrame);
    Press("Vehicles");
    WaitForScreen("Vehicles");
    Type({"escape"});
    WaitForScreen("HUD");
    Turn(SecondsPerFrame, 5);
    EXPECT_FALSE(isRinging());
}

TEST_F(CafeTest, TheShiftsClockHidesNoWishOverTheCounter) {
    TakeJob();
    const Transform& cafe = Thing("Cafe").Transform();
    const Rectangle& clock = Find("Clock")->Require<Rectangle>();
    for (const float turn : {-25.0f, 0.0f, 25.0f}) {
        const Vector3 forward = FromEuler(0, 180 + turn, 0) * Axis::Forward;
        Player().TeleportTo(cafe.ToWorld({-2, 0.15f, 0.15f}), cafe.DirectionToWorld(forward)).Forget();
        Turn(SecondsPerFrame);
        ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
        Turn(0.05, 15);
        for (const float guest : {-2.1f, -1.5f, -0.9f, -0.3f, 0.3f}) {
            const Vector3 wish = Camera::Main()->WorldToScreen(cafe.ToWorld({guest, 2.2f, -2.65f}));
            const Vector3 place = clock.ToLocal({wish.x, wish.y, 0});
            EXPECT_FALSE(clock.Area().Contains(Vector2(place))) << turn << ", " << guest;
        }
    }
}

TEST_F(CafeTest, AToastLeavesTheFaceOnTheJobScreenFree) {
    const SceneNode& entry = *Thing("WorkClothes").FindDescendant("Entry");
    Player().TeleportTo(entry.Transform().ToWorld({0, 0.1f, -0.6f}), Axis::Forward).Forget();
    WaitForScreen("Job");
    ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
        ToastSystem::DefaultToastType::Default, {"Back", ""});
    Turn(0.1, 5);
    const Rectangle& toast = FindAny<ToastSystem::ToastView>()->Node().Require<Rectangle>();
    const Vector3 chin =
        FindAny<Avatar::Screens::AvatarRenderView>()->Node().FindDescendant("Head")->Transform().Position();
    EXPECT_LT(toast.WorldCorners()[2].y, Camera::Main()->WorldToScreen(chin).y);
}

TEST_F(CafeTest, OnlyWhoStepsUpToTheApronIsOfferedTheJob) {
    const Transform& cafe = Thing("Cafe").Transform();
    const auto screenAt = [&](const Vector3& place) {
        Player().TeleportTo(cafe.ToWorld(place), -cafe.Right()).Forget();
        Turn(0.1, 10);
        return FrontScreen();
    };
    for (const Vector3& place : {Vector3(3.4f, 0.1f, 1), {2.9f, 0.1f, 0.7f}, {2.4f, 0.15f, 0.3f}})
        EXPECT_EQ(screenAt(place), "HUD") << "On the way to the door: " << place.x;
    screenAt({2.95f, 0.1f, 1.1f});
    WaitForScreen("Job");
}

TEST_F(CafeTest, ATapOnTheApronOffersTheJobWhichBeginsWithAViewOfTheCafe) {
    const SceneNode& apron = Thing("WorkClothes");
    StandBefore(apron, {0, 0.1f, -2.2f});
    Tap(apron.Transform().ToWorld({0, 1.3f, -0.07f}));
    WaitForScreen("Job");
    // He has his back to the apron.
    const Vector3 place = Player().Root()->Transform().Position();
    Player().TeleportTo(place, -Player().Root()->Transform().Forward()).Forget();
    Press("Start");
    WaitForScreen("HUD");
    Turn(SecondsPerFrame, 40);
    EXPECT_LT(Angle(Player().Root()->Transform().Forward(), apron.Transform().Position() - place), 30)
        << "he looks there now";
    const Vector3 way = place - Camera::Main()->Transform().Position();
    EXPECT_GT(Dot(way, apron.Transform().Position() - place), 0) << "so does the camera behind him";
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(CafeTest, AShiftGoesOnAndEndsBehindAScreen) {
    TakeJob();
    Press("Friends");
    WaitForScreen("Friends");
    Turn(1, 70);
    Press("Close");
    WaitForScreen("HUD");
    EXPECT_EQ(Player().ActivityTracker()->CompletedMinutes(), 1);
    Press("Friends");
    WaitForScreen("Friends");
    Turn(1, 240);
    Servers.Tick(6min);
    TurnUntil([] { return TextOf("Message") == "Your shift is over. You have earned 50 gems!"; }, 0.1);
}

TEST_F(CafeTest, TheApronComesOffWhenTheShiftEnds) {
    TakeJob();
    TurnUntil(WearsApron, SecondsPerFrame);
    Servers.Tick(6min);
    TurnUntil([] { return !Player().ActivityTracker()->Activity(); }, 0.1);
    Turn(0.1, 10);
    EXPECT_FALSE(WearsApron());
}

TEST_F(CafeTest, TheGardensGateOpensOntoNobody) {
    // Between the table and the place where the gate's right leaf comes to rest.
    const Vector3 corner = Thing("Cafe").Transform().ToWorld({5.6f, 0.2f, -1.5f});
    Player().TeleportTo(corner, Thing("Cafe").Transform().Rotation()).Forget();
    Turn(SecondsPerFrame, 60);
    float way = 0;
    for (const std::string key : {"w", "a", "s", "d"}) {
        Input().Write("<Keyboard>/" + key, 1);
        Turn(SecondsPerFrame, 20);
        Input().Write("<Keyboard>/" + key, 0);
        way = std::max(way, Distance(Player().Root()->Transform().Position(), corner));
    }
    EXPECT_GT(way, 0.5f);
}

TEST_F(CafeTest, TheMachinesCommandsArePaleUntilThePlayerWorksThere) {
    const SceneNode& machine = Thing("CoffeeMachine");
    const auto isPale = [&] {
        StandBefore(machine, {0, 0.05f, -0.4f});
        Click(Vector2(Camera::Main()->WorldToScreen(machine.Transform().ToWorld({0, 1.2f, 0.5f}))));
        return FindAny<UI::InteractionCommandView>()->Node().FindDescendant("Veil")->IsActive();
    };
    EXPECT_TRUE(isPale()) << "in the first frame";
    TakeJob();
    EXPECT_FALSE(isPale());
}

TEST_F(CafeTest, BesideTheMachineThingsStandOnTheCupboard) {
    const Transform& machine = Thing("CoffeeMachine").Transform();
    for (const auto& [x, height] : {std::pair(0.0f, 1.43f), {0.55f, 0.9f}}) {
        const auto top = Physics::Raycast({machine.ToWorld({x, 1.9f, 0.7f}), -Axis::Up});
        ASSERT_TRUE(top);
        EXPECT_NEAR(machine.ToLocal(top->Point).y, height, 0.01f);
    }
}

TEST_F(CafeTest, LeavingTheMachineTooEarlyGivesNoDrink) {
    TakeJob();
    // The commands don't lie over a popup that opens.
    StandBefore(Thing("CoffeeMachine"), {0, 0.05f, -0.4f});
    // Now he sees his guests, and the apples before the counter lie behind the machine.
    Player().CharacterController()->PlayerCamera()->SetHeading(180);
    Turn(SecondsPerFrame, 40);
    Tap(Thing("CoffeeMachine").Transform().ToWorld({0, 1.2f, 0.5f}));
    TurnUntil([] { return static_cast<bool>(FindAny<UI::InteractionCommandView>()); }, SecondsPerFrame);
    Type({"escape"});
    Turn(SecondsPerFrame, 2);
    EXPECT_FALSE(FindAny<UI::InteractionCommandView>());
    WaitForScreen("Message");
    Type({"escape"});
    WaitForScreen("HUD");

    Brew("Make: Hot chocolate");
    Type({"space"});
    TurnUntil([] { return !Player().Root()->Parent() && Held().empty(); }, SecondsPerFrame);

    Brew("Make: Coffee");
    auto& bar = *Player().CharacterView()->_interactionProgressBar;
    EXPECT_TRUE(bar.Node().IsActive());
    const auto nameplate = Player().Entity()->GetComponent<Entities::Components::NameplateComponent>();
    EXPECT_FALSE(nameplate->IsVisible()) << "The bar is in its place.";
    Tap(bar.Transform().Position());
    TurnUntil([] { return !Player().Root()->Parent() && Held().empty(); }, SecondsPerFrame);
    EXPECT_TRUE(nameplate->IsVisible());
    Turn(SecondsPerFrame, 250);
    EXPECT_EQ(Held(), "");
    EXPECT_FALSE(bar.Node().IsActive());

    // He changes his mind before the jug has come.
    auto& machine = *Thing("CoffeeMachine").Get<TimedHoldableSource>();
    Perform(machine);
    Perform(bar);
    // The jug may come and go between two frames. Each of these answers comes after those to earlier
    // messages.
    for (int i = 0; i < 5; ++i) {
        const auto jobs = Controller().Connection()->Activity;
        Await(jobs->DescribeActivity(Server::DataStructures::ActivityId::Bartender), SecondsPerFrame);
    }
    TurnUntil([] { return !Player().Root()->Parent() && Held().empty(); }, SecondsPerFrame);

    // The same, but then he does want it.
    Perform(machine);
    Perform(bar);
    Perform(machine);
    TurnUntil([] { return Held() == "Coffee"; }, SecondsPerFrame);
    TurnUntil([] { return !Player().Root()->Parent(); }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());

    // The machine ends its work even if the connection has been lost.
    Brew("Make: Coffee");
    LoseConnection();
    Turn(SecondsPerFrame, 250);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(CafeTest, TheJugDoesNotStayWhereItIsPutDown) {
    TakeJob();
    Brew("Make: Coffee");
    const std::string jug = "Item ItemId=" + ToText(Player().HoldableInHand()->Item->Id());
    const auto isThere = [&] {
        return Part<Scenes>().VisitActive(
            [&](const SceneNode& node) { return node.Name().starts_with(jug); });
    };
    EXPECT_TRUE(isThere());
    Tap(Thing("CoffeeMachine").Transform().ToWorld({0.55f, 0.9f, 0.65f}));
    TurnUntil([] { return Held().empty(); }, SecondsPerFrame);
    TurnUntil([&] { return !isThere(); }, SecondsPerFrame);
    TurnUntil([] { return Held() == "Coffee"; }, SecondsPerFrame);
}

TEST_F(CafeTest, WhoHasWorkedBesideAnotherWaiterGetsNoDrinkIfHeLeavesTheNextTooEarly) {
    TakeJob();
    const OtherPlayer ann = MakeOther("Ann");
    const SceneNode& machine = Thing("CoffeeMachine");
    const Entities::EntityId id("cafe-machine");
    const auto slot = ServiceLocator::Get<Entities::EntitySystem>()
                          ->Get(id)
                          ->GetComponent<Entities::Components::SlotComponent>();
    const auto letAnnUseIt = [&](bool isUsing) {
        Server::Generated::UpdateEntitySlotRequest request;
        request.set_entityid(id.ToString());
        request.set_placeable(Servers.Locked(
            [&](LocalServer::Rooms& rooms) { return rooms.EntityOf(ann.Session->UserId.ToString()); }));
        request.set_occupying(isUsing);
        ann.Server->SendRoomMessage(
            "seu", BytesOf(request.SerializeAsString()), Gravelwing::Delivery::Reliable);
        TurnUntil([&] { return slot->Occupant().has_value() == isUsing; }, SecondsPerFrame);
    };
    StandBefore(machine, {0, 0.05f, -0.4f});
    for (const bool givesUp : {false, true}) {
        letAnnUseIt(true);
        Perform(*machine.Get<TimedHoldableSource>());
        TurnUntil([] { return Held() == "Jug"; }, SecondsPerFrame);
        letAnnUseIt(false);
        if (givesUp)
            Perform(*Player().CharacterView()->_interactionProgressBar);
        TurnUntil([&] { return Held() == (givesUp ? "" : "Coffee"); }, SecondsPerFrame);

        Perform(*machine.Get<TimedHoldableSource>());
        TurnUntil([&] { return Player().Root()->Parent() == &machine && Held() == "Jug"; }, SecondsPerFrame);
        Type({"space"});
        TurnUntil([] { return !Player().Root()->Parent(); }, SecondsPerFrame);
        Turn(0.1, 50);
        EXPECT_EQ(Held(), "") << givesUp;
    }
}

TEST_F(CafeTest, TheOfferOfAJobCanBeClosedEvenIfItComesOverAnotherScreen) {
    Click(*Find("Friends")->Get<TweenButton>());
    const SceneNode& entry = *Thing("WorkClothes").FindDescendant("Entry");
    Player().TeleportTo(entry.Transform().ToWorld({0, 0.1f, -0.6f}), Axis::Forward).Forget();
    WaitForScreen("Job");
    Press("Close");
    WaitForScreen("HUD");
}

TEST_F(CafeTest, NoPadCarriesOffAGuestWhoReadsTheMenu) {
    const SceneNode& menu = Thing("CafeMenu");
    for (const float aside : {-0.6f, 0.0f, 0.6f}) {
        StandBefore(menu, {aside, -0.53f, -0.7f});
        EXPECT_LT(Player().Root()->Transform().Position().y, 1) << aside;
    }
}

TEST_F(CafeTest, ATapOnTheMenuFromAfarLeadsToNoJobBehindIt) {
    const SceneNode& menu = Thing("CafeMenu");
    for (const float aside : {-1.5f, -0.5f, 0.5f}) {
        StandBefore(menu, {aside, -0.53f, -4.5f});
        Tap(menu.Transform().Position());
        Turn(SecondsPerFrame, 20);
        EXPECT_EQ(FrontScreen(), "HUD") << aside;
    }
}

TEST_F(CafeTest, AGuestOrdersFromTheMenuAndChangesHisMind) {
    const SceneNode& menu = Thing("CafeMenu");
    const auto wish = Player().Entity()->GetComponent<WishComponent>();
    const auto expectFirst = [](const Vector3& spot, const char* thing) {
        const Handle<Camera> camera = Camera::Main();
        const Ray ray = camera->ScreenToRay(Vector2(camera->WorldToScreen(spot)));
        const auto texts = QLCore::Localization::LocalizationService::Instance();
        for (const char* const language : {"pt", "es", "tr", "id", "en"}) {
            texts->TryInitializeLocalizationMap(language);
            const auto press = ServiceLocator::Get<IWorldClick>()->Begin(camera, ray, {});
            EXPECT_EQ(press->Candidates().front()->Thing->Node().Name(), thing) << language;
        }
    };
    const auto order = [&](const char* drink, float aside) {
        StandBefore(menu, {aside, -0.53f, -2.2f});
        expectFirst(menu.Transform().Position(), "Slate");
        Choose(menu.Transform().Position(), std::string("Order: ") + drink);
        TurnUntil([&] { return wish->WishedItem() > 0; }, SecondsPerFrame);
        Turn(SecondsPerFrame, 30);
    };
    order("Coffee", -0.5f);
    const Vector3 balloon = Player().Root()->FindDescendant("Wish")->Transform().ToWorld({0, 0.3f, 0});
    expectFirst(balloon, "Wish");
    Tap(balloon);
    TurnUntil([&] { return wish->WishedItem() < 0; }, SecondsPerFrame);
    order("Lemonade", 0.5f);

    // A lemonade from elsewhere fulfils the wish, too.
    const SceneNode& machine = Thing("DrinksMachine");
    StandBefore(machine, {0, 0, -1.8f});
    const int drink = wish->WishedItem();
    Player().Hold(drink, Player::LocalPlayerController::HoldableOriginType::HotBar, true);
    TurnUntil([&] { return wish->WishedItem() < 0; }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}
