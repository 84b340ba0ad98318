#include "activities/jobs/ActivityEntry.h"
#include "activities/shooter/ChampionCamera.h"
#include "activities/shooter/enemies/Enemy.h"
#include "activities/shooter/ShooterGameService.h"
#include "activities/shooter/ui/QuickAccessItemView.h"
#include "activities/shooter/ui/ShooterGameScreenBehavior.h"
#include "boot/InWorldTest.h"
#include "content/building/Site.h"
#include "content/items/Weapons.h"
#include "engine/cameras/FreeLookCamera.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/TrailRenderer.h"
#include "engine/input/Input.h"
#include "localserver/Enemies.h"
#include "localserver/PrivateServers.h"
#include "physics/BoxCollider.h"
#include "physics/Physics.h"
#include "player/players/LocalPlayable.h"
#include "player/shooter/AWeapon.h"
#include "session/features/EnemyShooterFeature.h"
#include "session/features/EntityFeature.h"
#include "session/features/HoldableFeature.h"
#include "session/location/GeoLocationService.h"
#include "social/chat/ChatBoxView.h"
#include "store/screens/StoreHelper.h"
#include "things/pads/TeleportPoint.h"
#include "things/slots/SlotController.h"
#include "ui/toasts/ToastView.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Shooter::EnemyMode;
using Shooter::ShooterGameService;
using testing::IsEmpty;

namespace {

using Zombie = Shooter::Enemy::Enemy;

// A new player who begins in the apocalyptic world.
class HuntTest : public InWorldTest {
protected:
    enum class Device { Computer, Phone };

    enum class Chat { Restricted, Allowed };

    explicit HuntTest(Device device = Device::Computer, Chat chat = Chat::Restricted)
        : InWorldTest(Entry::Later) {
        Engine::Part<DeviceInfo>().SetPhone(device == Device::Phone);
        Begin();
        if (chat == Chat::Allowed) {
            ServiceLocator::Remove<Location::GeoLocationService>(Utils::AutoDispose::No);
            AllowChat();
        }
        EnterWorld("Apocalypse");
        TurnUntil([] { return FindAll<Zombie>().size() == 7; }, SecondsPerFrame);
    }

    void LeaveAndComeBack() {
        ReturnToWorld();
        WaitForScreen("WhatsNew");
        Type({"escape"});
        WaitForScreen("HUD");
        TurnUntil([] { return Players().TryGetLocalPlayer() && Player().CharacterView()->IsReady(); },
            SecondsPerFrame);
    }

    static Player::PlayerService& Players() { return *ServiceLocator::Get<Player::PlayerService>(); }

    static Shooter::ShooterGameController& Zone() {
        return *ServiceLocator::Get<ShooterGameService>()->ShooterGameController();
    }

    // The places where players arrive and wake up.
    static std::vector<Vector3> Arrivals() {
        std::vector<Vector3> arrivals;
        Engine::Part<Scenes>().VisitActive([&](const SceneNode& node) {
            if (node.Name() == "SpawnPoint")
                arrivals.push_back(node.Transform().Position());
            return false;
        });
        return arrivals;
    }

    void StandAt(const Vector3& position, const Vector3& target) {
        Player().TeleportTo(position, (target - position) * Vector3(1, 0, 1)).Forget();
        Turn(SecondsPerFrame, 2);
    }

    void ChooseAtCart(const std::string& command) {
        const Transform& cart = FindNode("Cart")->Transform();
        const Vector3 counter = cart.ToWorld({0, 1.1f, 0});
        StandAt(cart.ToWorld({0, 0, -2.2f}), counter);
        ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
        Turn(SecondsPerFrame, 40);
        Choose(counter, command);
    }

    void Take(const std::string& weapon) {
        ChooseAtCart("Take: " + weapon);
        TurnUntil([] { return Player().LocalShooterModule()->IsOnShooterMode(); }, SecondsPerFrame);
        TurnUntil([&] { return Held() == weapon && FindAny<Shooter::Weapon::AWeapon>(); }, SecondsPerFrame);
        Turn(SecondsPerFrame, 60);
    }

    // Taps a spot, and returns what is offered there.
    std::vector<std::string> OffersAt(const Vector3& spot) {
        Tap(spot);
        Turn(SecondsPerFrame, 20);
        std::vector<std::string> offers;
        for (const auto& view : FindAll<UI::InteractionCommandView>())
            offers.push_back(view->_label->Text());
        return offers;
    }

    // Turns the view until a spot is in its middle.
    void AimAt(const Vector3& spot) {
        FreeLookCamera& camera = *Player().CharacterController()->ShooterModeCamera();
        const Vector3 seen = Camera::Main()->WorldToViewport(spot);
        camera.SetHeading(camera.Heading() + 50 * (seen.z > 0 ? seen.x - 0.5f : 1));
        camera.SetHeight(camera.Height() + 0.4f * std::clamp(0.5f - seen.y, -0.3f, 0.3f));
    }

    // Fires at a zombie until a shot meets it.
    void Splash(Zombie& zombie) {
        Engine::Part<Engine::Input>().Write("<Gamepad>/rightTrigger", 1);
        TurnUntil(
            [&] {
                // The player may be knocked out, and wakes up elsewhere.
                const Vector3 place = zombie.Transform().Position();
                if (Distance(Player().Root()->Transform().Position(), place) > 5)
                    StandAt(place + Vector3(0, 0, -3), place);
                AimAt(zombie.Transform().Position() + Axis::Up * 0.8f);
                return Zone().IsGameRunning();
            },
            SecondsPerFrame);
        Engine::Part<Engine::Input>().Write("<Gamepad>/rightTrigger", 0);
    }

    // A sleepwalker who happens to be under the cross hair makes each click a shot.
    static void HideSleepwalkers() {
        for (const Handle<Zombie>& zombie : FindAll<Zombie>())
            zombie->Node().SetActive(false);
    }

    static void KnockOut(const Vector3& from) {
        Player().PlayerHealthModule()->ReceiveHit(100, FindAny<Zombie>()->Id(), from);
    }

    static bool HasNightcap() {
        return ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->UserHasAccessToItem(
            LocalServer::Enemies::Rewards[0].Item);
    }
};

class ChattingHuntTest : public HuntTest {
protected:
    ChattingHuntTest()
        : HuntTest(Device::Computer, Chat::Allowed) {}
};

class PhoneHuntTest : public HuntTest {
protected:
    PhoneHuntTest()
        : HuntTest(Device::Phone) {}
};

}

TEST_F(HuntTest, TheSleepwalkersRoutesAreFreeAndKeepAwayFromPlayersWhoArriveOrWakeUp) {
    const std::vector<Vector3> arrivals = Arrivals();
    ASSERT_EQ(arrivals.size(), 9);
    const float sight = FindAny<Zombie>()->_config->_aggroDistance;
    for (const Handle<Shooter::Enemy::Route>& route : FindAny<Shooter::Enemy::RouteManager>()->_routes) {
        const auto isStanding = [](const Collider& collider) {
            return !collider.GetInParents<Zombie>() && !collider.GetInParents<Character::LocalPlayable>();
        };
        for (float way = 0; way < route->Length(); way += 0.5f) {
            const Vector3 place = route->GetPosition(1, static_cast<std::int64_t>(1000 * way), 0);
            std::array<Handle<Collider>, 1> met;
            EXPECT_EQ(Physics::OverlapSphere(place + Axis::Up * 0.75f, 0.4f, met, {.Accepts = isStanding}), 0)
                << place.x << ", " << place.z;
            for (const Vector3& arrival : arrivals)
                EXPECT_GT(Distance(place, arrival), sight) << place.x << ", " << place.z;
        }
    }
}

TEST_F(HuntTest, WhoeverArrivesIsOfferedTheSameThingsWhereverHeTapsTheCart) {
    HideSleepwalkers();
    const Transform& cart = FindNode("Cart")->Transform();
    // The sign, the balloons, the coat, and both ends of the front.
    const Vector3 places[] = {
        {0, 1.8f, 0.33f}, {-0.92f, 1.1f, 0}, {0.92f, 1.06f, 0}, {-1.3f, 0.7f, -0.4f}, {1.3f, 0.7f, -0.4f}};
    // The outermost places of arrival.
    const std::vector<Vector3> arrivals = Arrivals();
    for (const Vector3& arrival : {arrivals.front(), arrivals.back()}) {
        for (const Vector3& place : places) {
            SCOPED_TRACE(fmt::format("from {}, at {}, {}", arrival.x, place.x, place.y));
            StandAt(arrival, {arrival.x, 0, 0});
            ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
            Turn(SecondsPerFrame, 60);
            const std::vector<std::string> offers = OffersAt(cart.ToWorld(place));
            // Two free weapons, and two ways to each of the other things. A seat behind the cart would be
            // more.
            EXPECT_EQ(offers.size(), 8);
            EXPECT_THAT(offers, testing::Contains("Take: Water pistol"));
            EXPECT_THAT(offers, testing::Not(testing::Contains("Sit down")));
            // A jump closes the menu.
            Input().Write("<Keyboard>/space", 1);
            Turn(SecondsPerFrame, 3);
            Input().Write("<Keyboard>/space", 0);
        }
    }
}

TEST_F(HuntTest, APlayerAtTheCartTakesNoneOfItsOffersAway) {
    HideSleepwalkers();
    OtherPlayer ann = MakeOther("Ann");
    ann.Server->Disconnect();
    ann.Server = LogIn(ann.Session, std::string(LocalServer::PrivateServers::ApocalypticWorld));
    const Handle<Character::RemotePlayable> figure = WaitForOther();
    const Transform& cart = FindNode("Cart")->Transform();
    const Vector3 counter = cart.ToWorld({0, 1.1f, -0.4f});
    StandAt(cart.ToWorld({0, 0, -3}), counter);
    ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
    Turn(SecondsPerFrame, 60);
    figure->Transform().SetPosition(cart.ToWorld({0.3f, 0, -0.8f}));
    Turn(SecondsPerFrame);
    const std::vector<std::string> offers = OffersAt(counter);
    EXPECT_THAT(offers, testing::Contains("Meet Ann"));
    EXPECT_THAT(offers, testing::Contains("Watch an ad: Raincoat, hat and boots"));
}

TEST_F(HuntTest, AWeaponIsOfferedForPickingUpWhereItLiesButNotInTheHand) {
    Take("Water pistol");
    HideSleepwalkers();
    const Transform& cart = FindNode("Cart")->Transform();
    const Vector3 counter = cart.ToWorld({0, 1.1f, 0});
    // So close to the cart that the pistol is before the counter.
    StandAt(cart.ToWorld({0, 0, -1.4f}), counter);
    ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
    Turn(SecondsPerFrame, 60);
    const std::vector<std::string> offers = OffersAt(counter);
    EXPECT_THAT(offers, testing::Contains("Take: Water pistol"));
    EXPECT_THAT(offers, testing::Not(testing::Contains("Pick up: Water pistol")));

    const Vector3 ground(0.6f, 0, 27);
    Player().Holdable()->Release(ground);
    TurnUntil([] { return Held().empty(); }, SecondsPerFrame);
    StandAt({0, 0.1f, 24}, {0, 0, 30});
    ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
    Turn(SecondsPerFrame, 60);
    Tap(ground + Axis::Up * 0.1f);
    TurnUntil([] { return Held() == "Water pistol"; }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, ThreeSleepwalkersEarnTheNightcapWhichCanBeWorn) {
    EXPECT_FALSE(HasNightcap());
    Take("Water pistol");
    EXPECT_FALSE(Zone().IsGameRunning());
    std::vector<Handle<Zombie>> zombies = FindAll<Zombie>();
    std::erase_if(zombies, [](const auto& zombie) { return zombie->_config->_maxHealth > 100; });
    Splash(*zombies[0]);
    for (int i = 0; i < 3; ++i)
        zombies[static_cast<std::size_t>(i)]->ReceiveHit(0, 100, Vector3(0), Shooter::HitboxType::Body);
    EXPECT_EQ(Zone().Score(), 15);
    StandAt({10, 0.1f, -20}, {10, 0, -30});
    TurnUntil([] { return !Zone().IsGameRunning(); }, 0.1);
    for (int popup = 0; popup < 2; ++popup) {
        TurnUntil([] { return Screens().PopupStackCount() > 0 && CanPress("Close"); }, SecondsPerFrame);
        Press("Close");
        Turn(SecondsPerFrame, 30);
    }
    TurnUntil(HasNightcap, SecondsPerFrame);

    LeaveAndComeBack();
    EXPECT_TRUE(HasNightcap());
    const auto nightcap = Make<ItemSystem::Outfit::OutfitItem>();
    nightcap->OutfitParts = {LocalServer::Enemies::Rewards[0].Item};
    Player().OutfitSelected(*nightcap);
    TurnUntil(
        [] {
            const auto hat = Player().CharacterView()->GetCurrentItemOnSlot("Hat");
            return hat && hat->Id() == LocalServer::Enemies::Rewards[0].Item;
        },
        0.05);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, ALentRaincoatIsReturnedWhenThePlayerLeaves) {
    const auto wears = [](const char* slot) {
        const auto garment = Player().CharacterView()->GetCurrentItemOnSlot(slot);
        return garment ? garment->WardrobeRecipeReference.WardrobeRecipeName : "";
    };
    const auto items = ServiceLocator::Get<ItemSystem::ItemService>();
    // His own top is not the usual one, which everybody gets who has none.
    const auto usual = items->GetDefaultItemIdForSlotType("Top");
    const auto& tops = items->GetAllItemsOfType<ItemSystem::Avatar::AvatarItem>();
    const auto own = std::ranges::find_if(tops, [&](const auto& item) {
        return item->WardrobeRecipeReference.SlotType == "Top" && item != usual &&
               ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->UserHasAccessToItem(*item);
    });
    std::vector<int> clothes = *Player().Profile()->EquippedItems();
    std::erase_if(clothes, [&](int id) {
        const auto worn = items->TryGetItem<ItemSystem::Avatar::AvatarItem>(id);
        return worn && worn->WardrobeRecipeReference.SlotType == "Top";
    });
    clothes.push_back((*own)->Id());
    Controller().Connection()->Entity->SendCustomizationUpdate(clothes, Player().Profile()->Dna());
    TurnUntil([&] { return wears("Top") == (*own)->WardrobeRecipeReference.WardrobeRecipeName; }, 0.05);
    const std::string top = wears("Top");
    const std::string shoes = wears("Shoes");
    Player().OutfitSelected(*items->GetAllItemsOfType<ItemSystem::Outfit::OutfitItem>().front());
    TurnUntil([&] { return wears("Top") == "Raincoat" && wears("Hat") == "Souwester"; }, 0.05);

    LeaveAndComeBack();
    TurnUntil([&] { return wears("Top") != "Raincoat"; }, 0.05);
    EXPECT_EQ(wears("Top"), top);
    EXPECT_EQ(wears("Shoes"), shoes);
    EXPECT_EQ(wears("Hat"), "");
}

TEST_F(HuntTest, TheMouseAimsWhileItsButtonIsHeldAndIsAlwaysFreeAfterwards) {
    Take("Water pistol");
    HideSleepwalkers();
    auto& input = Engine::Part<Engine::Input>();
    const auto hold = [&] {
        StandAt({0, 0.1f, 24}, {0, 0, 30});
        input.Write("<Mouse>/position", Vector2(960, 900));
        input.Write("<Mouse>/leftButton", 1);
        Turn(SecondsPerFrame, 3);
        EXPECT_FALSE(input.IsCursorVisible());
    };
    hold();
    EXPECT_TRUE(input.At("<Gamepad>/rightTrigger").IsPressed());
    const FreeLookCamera& camera = *Player().CharacterController()->ShooterModeCamera();
    const float before = camera.Heading();
    input.Write("<Mouse>/delta", Vector2(320, 0));
    Turn(SecondsPerFrame, 3);
    EXPECT_NEAR(camera.Heading(), before + 90, 1);
    // As when another player puts his weapon away.
    input.SetCursorVisible(true);
    Turn(SecondsPerFrame);
    EXPECT_FALSE(input.IsCursorVisible());

    const std::pair<const char*, std::function<void()>> ends[] = {
        {"The button is up.", [&] { input.Write("<Mouse>/leftButton", 0); }},
        {"The window has lost the focus.", [&] { input.ReleaseAll(); }},
        {"A popup lies over the world.",
            [&] {
                Shooter::UI::ShooterGameScreenBehavior::ShowRewardTrackScreen(0, 0).Forget();
                WaitForScreen("Rewards of a hunt");
            }},
        {"The weapon has been put away.", [&] { input.Write("<Keyboard>/minus", 1); }},
    };
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        hold();
        end();
        TurnUntil([&] { return input.IsCursorVisible(); }, SecondsPerFrame);
        Turn(SecondsPerFrame);
        EXPECT_FALSE(input.At("<Gamepad>/rightTrigger").IsPressed());
        input.Write("<Mouse>/leftButton", 0);
        if (FrontScreen() != "HUD")
            Press("Close");
        WaitForScreen("HUD");
    }
    EXPECT_EQ(Held(), "");
    // A click on the ground is a shot and does not put the weapon down, but one on the cart still reaches it.
    Take("Water pistol");
    StandAt({0, 0.1f, 24}, {0, 0, 30});
    ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
    Turn(SecondsPerFrame, 40);
    Tap({0.6f, 0, 27});
    Turn(SecondsPerFrame, 30);
    EXPECT_EQ(Held(), "Water pistol");
    Take("Bubble blaster");
    EXPECT_EQ(Held(), "Bubble blaster");
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, InARoundEachClickIsAShotUnlessItIsOnTheCart) {
    Take("Water pistol");
    HideSleepwalkers();
    const Vector3 seat = std::ranges::min(FindAll<SlotSystem::SlotController>(), {},
        [](const auto& slot) { return Distance(slot->Transform().Position(), Vector3(-3, 0, -4)); })
                             ->Transform()
                             .Position();
    // Presses and releases within one frame, as on a slow machine. Returns whether the pistol has fired.
    const auto clickOnSeat = [&] {
        StandAt(Vector3(seat.x - 0.6f, 0.1f, seat.z - 2.2f), seat);
        ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
        Turn(SecondsPerFrame, 60);
        Input().Write("<Mouse>/position", Vector2(Camera::Main()->WorldToScreen(seat)));
        Input().Write("<Mouse>/leftButton", 1);
        Input().Write("<Mouse>/leftButton", 0);
        Turn(SecondsPerFrame, 3);
        return !FindAll<TrailRenderer>().empty();
    };
    const auto service = ServiceLocator::Get<ShooterGameService>();
    service->StartGameConfirmation();
    EXPECT_TRUE(clickOnSeat());
    EXPECT_TRUE(Input().IsCursorVisible());
    Take("Bubble blaster");

    service->GameQuit();
    EXPECT_FALSE(clickOnSeat());
    TurnUntil([&] { return Zombie::HorizontalDistance(Player().Root()->Transform().Position(), seat) < 1; },
        SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(PhoneHuntTest, AWeaponIsPutDownFromTheMenuOnly) {
    Take("Water pistol");
    StandAt({0, 0.1f, 24}, {0, 0, 30});
    Turn(SecondsPerFrame, 40);
    Input().Write("<Touchscreen>/touch0/position", MiddleOf(Find("Walk", "Ring")->Transform()));
    Input().Write("<Touchscreen>/touch0/press", 1);
    Turn(SecondsPerFrame, 3);
    Input().Write("<Touchscreen>/touch0/press", 0);
    Turn(SecondsPerFrame, 30);
    EXPECT_EQ(Held(), "Water pistol") << "A thumb has only tapped on the stick.";
    HideSleepwalkers();
    Choose({0.6f, 0, 27}, "Put down: Water pistol");
    TurnUntil([] { return Held().empty(); }, SecondsPerFrame);
}

TEST_F(HuntTest, APlayerWhoIsKnockedOutSeesHimselfAndWakesUpWithAFreeMouse) {
    const auto wakeUp = [this] {
        TurnUntil([] { return Player().PlayerHealthModule()->CurrentHealthPercent() > 0; }, SecondsPerFrame);
        Turn(SecondsPerFrame, 60);
    };
    // Without a weapon, the mouse remains a pointer.
    KnockOut(Vector3(0));
    wakeUp();
    UiTest::Press(Vector2(960, 900));
    Turn(SecondsPerFrame, 3);
    EXPECT_TRUE(Input().IsCursorVisible());
    Release();

    // The cart's roof is between the player and the camera that looks down on him, so it vanishes.
    Take("Water pistol");
    const Vector3 place = FindNode("Cart")->Transform().ToWorld({0, 0, -3});
    StandAt(place, Vector3(0));
    const Vector3 head = place + Axis::Up * 1.45f;
    const Vector3 roof = FindNode("Cart")->Transform().ToWorld({0, 2.5f, 0});
    KnockOut(head + (head - roof));
    const auto cameras = ServiceLocator::Get<CameraSystem::CameraService>();
    TurnUntil([&] { return cameras->GetCurrentCamera()->Node().Name() == "DeathCamera"; }, SecondsPerFrame);
    const StandingThing& cart = FindNode("Cart")->Require<StandingThing>();
    TurnUntil([&] { return Camera::Main()->Get<ClearView>()->RestOf(cart) == 0; }, SecondsPerFrame);
    wakeUp();
    // That blow came from the south, but he wakes up facing the square, from where his chasers come.
    EXPECT_GT(Camera::Main()->Transform().Forward().z, 0.9f);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, APlayerWhoHoldsTheTriggerWhileHeWakesUpFires) {
    Take("Water pistol");
    const auto isFiring = [] { return !FindAll<TrailRenderer>().empty(); };
    Input().Write("<Mouse>/position", Vector2(960, 900));
    for (const char* const control : {"<Keyboard>/e", "<Mouse>/leftButton"}) {
        SCOPED_TRACE(control);
        KnockOut(Vector3(0));
        Turn(SecondsPerFrame, 90);
        Input().Write(control, 1);
        Turn(SecondsPerFrame, 10);
        EXPECT_FALSE(isFiring());
        TurnUntil([] { return Player().PlayerHealthModule()->CurrentHealthPercent() > 0; }, SecondsPerFrame);
        Turn(SecondsPerFrame, 5);
        EXPECT_TRUE(isFiring());
        Input().Write(control, 0);
    }
}

TEST_F(ChattingHuntTest, APlayerWhoTypesDuringANapGoesOnTypingWhenHeWakesUp) {
    Take("Water pistol");
    const auto box = FindAny<ChatSystem::ChatBoxView>();
    Click(*box->_inputField);
    KnockOut(Vector3(0));
    TurnUntil([] { return Player().PlayerHealthModule()->CurrentHealthPercent() > 0; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 10);
    const Vector3 start = Player().Root()->Transform().Position();
    const auto hold = [&](const char* key) {
        Input().Write(key, 1);
        Turn(SecondsPerFrame, 20);
        const bool isFiring = !FindAll<TrailRenderer>().empty();
        Input().Write(key, 0);
        return isFiring;
    };
    EXPECT_FALSE(hold("<Keyboard>/e"));
    hold("<Keyboard>/w");
    EXPECT_LT(Distance(Player().Root()->Transform().Position(), start), 0.1f);
    Type({"enter"});
    EXPECT_TRUE(hold("<Keyboard>/e"));
    hold("<Keyboard>/w");
    EXPECT_GT(Distance(Player().Root()->Transform().Position(), start), 0.5f);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, ANapBeforeTheRoundCostsNothing) {
    Take("Water pistol");
    KnockOut(Vector3(0));
    TurnUntil([] { return Player().PlayerHealthModule()->CurrentHealthPercent() > 0; }, SecondsPerFrame);
    EXPECT_LT(Zone().Score(), 0);
    ServiceLocator::Get<ShooterGameService>()->StartGameConfirmation();
    EXPECT_EQ(Zone().Score(), 0);
}

TEST_F(HuntTest, AnAdHandsOutAWeaponOnceWhichTheBarShowsWhileItIsUsed) {
    Take("Water pistol");
    // The weapon's button in the bar, if it is there.
    const auto button = [](const std::string& weapon) -> Handle<TweenButton> {
        for (const auto& cell : FindAll<Shooter::UI::QuickAccessItemView>()) {
            if (cell->Data().Item->NameLocalizationKey().Localize() == weapon)
                return cell->_button;
        }
        return nullptr;
    };
    for (int ad = 0; ad < 2; ++ad) {
        EXPECT_FALSE(button("Garden shower"));
        ChooseAtCart("Watch an ad: Garden shower");
        // He gets it while he watches.
        TurnUntil([] { return Held() == "Garden shower"; }, SecondsPerFrame);
        Press("Close ad");
        Turn(SecondsPerFrame, 60);
        EXPECT_TRUE(button("Garden shower"));
        Click(*button("Water pistol"));
        TurnUntil([] { return Held() == "Water pistol"; }, SecondsPerFrame);
        Turn(SecondsPerFrame, 60);
    }
    EXPECT_FALSE(button("Garden shower"));
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, ANapDoesNotTakeTheViewFromTheScreenOfThePlots) {
    const auto cameras = ServiceLocator::Get<CameraSystem::CameraService>();
    const auto camera = [&] { return cameras->GetCurrentCamera()->Node().Name(); };
    Take("Water pistol");
    const std::string aiming = camera();
    Press("Houses");
    WaitForScreen("Houses");
    Press("Plots");
    WaitForScreen("Plots");
    const std::string plot = camera();
    KnockOut(Vector3(0));
    TurnUntil([] { return Player().PlayerHealthModule()->CurrentHealthPercent() > 0; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 5);
    EXPECT_EQ(camera(), plot);
    Type({"escape"});
    WaitForScreen("HUD");
    Turn(SecondsPerFrame, 5);
    EXPECT_EQ(camera(), aiming);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, TheViewDoesNotCutIntoAPlayerWhoBacksAgainstAWall) {
    Take("Water pistol");
    HideSleepwalkers();
    SceneNode& wall = NewNode("Wall");
    wall.SetLayer(Content::WallLayer);
    wall.Transform().SetPosition({0, 2, 18});
    wall.Add<BoxCollider>().SetSize({6, 4, 0.2f});
    StandAt({0, 0.1f, 22}, {0, 0, 30});
    // The distance from the camera at which it begins to draw scenery.
    const auto sceneryStart = [] {
        const Plane cut = Camera::Main()->Get<ClearView>()->_cut;
        return std::max(-cut.DistanceTo(Camera::Main()->Transform().Position()), 0.0f);
    };
    Turn(SecondsPerFrame, 40);
    Input().Write("<Keyboard>/s", 1);
    for (int frame = 0; frame < 60; ++frame) {
        Turn(SecondsPerFrame);
        const Vector3 head = Player().Root()->Transform().Position() + Axis::Up * 1.5f;
        ASSERT_GT(Camera::Main()->WorldToViewport(head).z - sceneryStart(), 0.25f) << frame;
    }
    EXPECT_GT(sceneryStart(), 1) << "The camera looks through the wall.";
}

TEST_F(HuntTest, AHunterWhoIsHitWhileTheStoreHidesTheWorldIsTold) {
    const auto isTold = [] {
        return std::ranges::any_of(FindAll<ToastSystem::ToastView>(),
            [](const auto& toast) { return toast->_messageText->Text().starts_with("The hunt goes on"); });
    };
    const auto hit = [this] {
        Player().PlayerHealthModule()->ReceiveHit(10, Entities::EntityId("zombie"), Vector3(0));
        Turn(SecondsPerFrame, 3);
    };
    Take("Water pistol");
    HideSleepwalkers();
    ServiceLocator::Get<ShooterGameService>()->StartGameConfirmation();
    hit();
    EXPECT_FALSE(isTold());
    Press("Store");
    WaitForScreen("Store");
    hit();
    EXPECT_TRUE(isTold());
}

TEST_F(HuntTest, AHunterWhoRunsPastTheCafeIsOfferedNoJobAndNoWayToItsTerrace) {
    EXPECT_FALSE(FindAny<WorldInteractions::TeleportPoint>())
        << "Sleepwalkers would strike him there, unseen.";
    const Handle<BartenderActivity::ActivityEntry> entry = FindAny<BartenderActivity::ActivityEntry>();
    const auto pass = [&] {
        const Vector3 place = entry->Transform().ToWorld({0, 0, -0.5f});
        StandAt(place, place + Axis::Forward);
        Turn(SecondsPerFrame, 60);
        StandAt({0, 0.1f, 24}, {0, 0, 30});
        Turn(SecondsPerFrame, 60);
        return FrontScreen();
    };
    Take("Water pistol");
    HideSleepwalkers();
    ServiceLocator::Get<ShooterGameService>()->StartGameConfirmation();
    EXPECT_EQ(pass(), "HUD");
    ServiceLocator::Get<ShooterGameService>()->GameQuit();
    EXPECT_EQ(pass(), "Job") << "The round is over, though he still holds his weapon.";
}

TEST_F(HuntTest, AHunterWhoBacksIntoTheBusStaysUntilTheRoundIsOver) {
    const SceneNode& doorway = Thing("Doorway");
    const Vector3 step = doorway.Get<BoxCollider>()->Center() * Vector3(1, 0, 1) + Axis::Up * 0.3f;
    const auto getOn = [&] {
        StandAt(doorway.Transform().ToWorld(step), {});
        Turn(SecondsPerFrame, 10);
    };
    Take("Water pistol");
    HideSleepwalkers();
    ServiceLocator::Get<ShooterGameService>()->StartGameConfirmation();
    getOn();
    EXPECT_TRUE(Zone().IsGameRunning());
    EXPECT_EQ(FrontScreen(), "HUD");
    ServiceLocator::Get<ShooterGameService>()->GameQuit();
    StandAt({0, 0.1f, 24}, {0, 0, 30});
    getOn();
    WaitForScreen("Loading");
}

TEST_F(HuntTest, TheQuestionWhetherToLeaveEndsWithTheRound) {
    const auto ask = [this] {
        ServiceLocator::Get<ShooterGameService>()->StartGameConfirmation();
        Turn(SecondsPerFrame, 30);
        Click(*Find("Hunt", "Give up")->Get<TweenButton>());
        WaitForScreen("Message");
    };
    HideSleepwalkers();
    ask();
    Press("Cancel");
    WaitForScreen("HUD");
    EXPECT_FALSE(Zone().IsGameRunning());

    ask();
    TurnUntil([] { return !Zone().IsGameRunning(); }, 0.5);
    WaitForScreen("Result of a hunt");
    EXPECT_EQ(Screens().PopupStackCount(), 1);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, TheConnectionMayEndInTheFrameOfAShot) {
    Take("Water pistol");
    Engine::Part<Engine::Input>().Write("<Gamepad>/rightTrigger", 1);
    Turn(SecondsPerFrame, 2);
    Controller().Disconnect().Forget();
    // Each of these frames is long enough for the next shot.
    Turn(0.5, 4);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, AChampionWhoGoesOnToTheStoreIsCelebratedWhenHeIsBack) {
    using Store::ContentPassStore::StoreHelper;
    const auto isCelebrated = [] {
        return ServiceLocator::Get<CameraSystem::CameraService>()
                   ->GetCurrentCamera()
                   ->Get<Shooter::ChampionCamera>() != nullptr;
    };
    Take("Water pistol");
    const auto service = ServiceLocator::Get<ShooterGameService>();
    service->StartGameConfirmation();
    // More points than the other sleepwalkers will cost him.
    for (int i = 0; i < 20; ++i)
        service->EnemyKilled(Entities::EntityId("zombie"), Shooter::EnemyType::Elite);
    TurnUntil([] { return !Zone().IsGameRunning(); }, 0.1);
    WaitForScreen("Result of a hunt");
    Press("Close");
    WaitForScreen("Rewards of a hunt");
    Press("Offer");
    WaitForScreen("Offer");
    // The way to the gems, which an offer shows to players who can't afford it.
    StoreHelper::ShowCurrenciesScreen(StoreHelper::Origin::CantAffordPopup);
    WaitForScreen("Store");
    EXPECT_FALSE(isCelebrated());
    const Vector3 view = Camera::Main()->Transform().Forward();
    Press("Close");
    TurnUntil(isCelebrated, SecondsPerFrame);
    EXPECT_FALSE(Find("Armed")) << "His name must not be covered.";
    EXPECT_EQ(FrontScreen(), "HUD");
    TurnUntil([&] { return !isCelebrated(); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 80);
    EXPECT_GT(Dot(Camera::Main()->Transform().Forward(), view), 0.95f) << "He looks where he looked before.";
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, AnotherPlayersBalloonCountsInARoundButStartsNone) {
    Player().Hold(AssetOf(Content::BuildBalloonThrower).Id(),
        Player::LocalPlayerController::HoldableOriginType::HotBar, true);
    TurnUntil([] { return static_cast<bool>(FindAny<Shooter::Weapon::AWeapon>()); }, SecondsPerFrame);
    const Handle<Zombie> zombie =
        std::ranges::min(FindAll<Zombie>(), {}, [](const auto& one) { return one->_config->_maxHealth; });
    // He waits below the ground until his route is known.
    TurnUntil([&] { return zombie->Transform().Position().y > -1; }, SecondsPerFrame);
    const auto throwAtZombie = [&] {
        const auto thrower = FindAny<Shooter::Weapon::AWeapon>();
        const Vector3 place = zombie->Transform().Position();
        thrower->_bulletSpawnPoint->SetPosition(place + Axis::Up * 2.5f);
        thrower->RemoteFire(place);
        Turn(SecondsPerFrame, 30);
    };
    throwAtZombie();
    EXPECT_FALSE(Zone().IsGameRunning());

    ServiceLocator::Get<ShooterGameService>()->StartGameConfirmation();
    throwAtZombie();
    EXPECT_NE(zombie->EnemyMode(), EnemyMode::Wandering);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(HuntTest, AnotherPlayersShotIsSeenAndHisZombieLiesDownWhenHeLeaves) {
    OtherPlayer ana = MakeOther("Ana");
    ana.Server->Disconnect();
    ana.Server = LogIn(ana.Session, std::string(LocalServer::PrivateServers::ApocalypticWorld));
    const auto send = [&](const char* key, const google::protobuf::Message& message) {
        ana.Server->SendRoomMessage(key, BytesOf(message.SerializeAsString()), Server::Delivery::Reliable);
    };
    const auto seen = [&] { return Players().TryGet(ana.Session->UserId); };
    TurnUntil([&] { return seen() != nullptr; }, SecondsPerFrame);
    Server::Generated::HoldEntity pistol;
    pistol.set_itemid(AssetOf(Content::BuildWaterPistol).Id());
    pistol.set_handslotentityid(seen()->HoldableSlotId().ToString());
    send(Server::EventKeys::HoldEntity, pistol);
    TurnUntil([&] { return seen()->Holdable()->IsHoldingSomething(); }, SecondsPerFrame);
    TurnUntil([] { return static_cast<bool>(FindAny<Shooter::Weapon::AWeapon>()); }, SecondsPerFrame);

    Zombie& zombie = *FindAll<Zombie>().front();
    Server::Generated::FireMessage shot;
    shot.mutable_destination()->set_z(5);
    send(Server::EventKeys::Fire, shot);
    Server::Generated::PlayerHitEnemyMessage hit;
    hit.set_enemyid(zombie.Id().ToString());
    hit.set_damage(10);
    send(Server::EventKeys::PlayerHitEnemyMessage, hit);
    bool isShotSeen = false;
    const auto lookForShot = [&] {
        isShotSeen = isShotSeen || !FindAll<TrailRenderer>().empty();
        return isShotSeen;
    };
    TurnUntil(lookForShot, SecondsPerFrame);
    TurnUntil([&] { return zombie.EnemyMode() == EnemyMode::Aggro; }, SecondsPerFrame);
    EXPECT_TRUE(zombie.IsRemoteControlled());

    ana.Server->Disconnect();
    TurnUntil([&] { return zombie.EnemyMode() == EnemyMode::Respawning; }, SecondsPerFrame);
    Servers.Tick(std::chrono::seconds(11));
    TurnUntil([&] { return zombie.EnemyMode() == EnemyMode::Wandering; }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}
