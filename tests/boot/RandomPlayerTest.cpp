#include "boot/RandomPlayer.h"
#include "content/items/HoldableItems.h"
#include "engine/audio/Sound.h"
#include "engine/device/DeviceInfo.h"
#include "localserver/PrivateServers.h"
#include "physics/Physics.h"
#include "player/hud/HUDSwitcher.h"
#include "things/vehicles/VehicleService.h"

// Nobody may ever get stuck: whatever a player does, he can return to the HUD, and there all is in order.
//
// To play with another seed, and for longer:
// SEED=17 STEPS=5000 build/check/test_boot --gtest_filter='*RandomPlayer*'
// The target random_player of the preset "play" does the same without sanitizers, several times as fast.

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::EntityId;
using Entities::Components::OccupantComponent;
using Player::LocalPlayerController;
using testing::AssertionFailure;
using testing::AssertionResult;
using testing::AssertionSuccess;
using Vehicle::VehicleService;

namespace {

int NumberFrom(const char* variable, int otherwise) {
    const char* const text = std::getenv(variable);
    return text ? std::stoi(text) : otherwise;
}

std::vector<int> Seeds() {
    const int seed = NumberFrom("SEED", 0);
    return seed ? std::vector{seed} : std::vector{1, 2, 3};
}

template <class T>
std::string NamesOf(const std::vector<Handle<T>>& components) {
    std::string names;
    for (const Handle<T>& component : components)
        names += " " + component->Node().Name();
    return names;
}

template <class T>
bool Is(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const T&) {
        return true;
    } catch (...) {
        return false;
    }
}

// Whether a request failed, and not the game's own code.
bool IsOfRequest(const std::exception_ptr& failure) {
    return Is<Error>(failure) && !Is<ArgumentError>(failure) && !Is<CastError>(failure) &&
           !Is<FormatError>(failure) && !Is<InvalidOperationError>(failure) &&
           !Is<KeyNotFoundError>(failure) && !Is<MissingReferenceError>(failure) &&
           !Is<Utils::MissingServiceError>(failure);
}

class RandomPlayerTest : public RandomPlayer, public testing::WithParamInterface<int> {
protected:
    RandomPlayerTest()
        : RandomPlayer(GetParam()) {}

    ~RandomPlayerTest() override { Log::Written().Unsubscribe(_listener); }

    // What must hold whenever he has returned to the HUD.
    struct Promise {
        std::string_view Name;
        AssertionResult (RandomPlayerTest::*Holds)();
    };

    static const std::vector<Promise>& Promises() {
        static const std::vector<Promise> promises{
            {"he is in the world", &RandomPlayerTest::IsThere},
            {"he can get up", &RandomPlayerTest::CanGetUp},
            {"he can walk", &RandomPlayerTest::CanWalk},
            {"he can look around", &RandomPlayerTest::CanLookAround},
            {"he can open the wardrobe", &RandomPlayerTest::CanOpenWardrobe},
            {"the sound is on", &RandomPlayerTest::IsSoundOn},
            {"he can take something", &RandomPlayerTest::CanTakeSomething},
            {"he holds what the server says", &RandomPlayerTest::IsHandRight},
            {"he sits where the server says", &RandomPlayerTest::IsSeatRight},
            {"he sees the server's cars", &RandomPlayerTest::AreCarsRight},
            {"he sees the server's players", &RandomPlayerTest::ArePlayersRight},
        };
        return promises;
    }

    void CheckPromises() {
        for (const Promise& promise : Promises())
            ASSERT_NO_FATAL_FAILURE(Check(promise));
        ForgetDisturbances();
    }

private:
    // A screen may open while he tries, for instance because a hunt ends or he walks into a trigger. Then he
    // closes it and tries again.
    void Check(const Promise& promise) {
        for (int triesLeft = 3;; --triesLeft) {
            ASSERT_TRUE(ComeHome()) << "He is stuck on the screen '" << FrontScreen()
                                    << "' with these buttons:" << NamesOf(ReachableButtons());
            if (FrontScreen() != "HUD") {
                const auto mayEnter = [] {
                    return FrontScreen() != "Connection" || !Controller().Connection();
                };
                ASSERT_TRUE(Within(30, mayEnter)) << "He can't enter a world while he is still connected.";
                return;
            }
            const AssertionResult result = (this->*promise.Holds)();
            if (result || FrontScreen() == "HUD" || triesLeft == 0) {
                ASSERT_TRUE(result) << "It must hold that " << promise.Name << ".";
                return;
            }
        }
    }

    // --- What he can do ---

    AssertionResult IsThere() { return Within(30, &IsInWorld) ? AssertionSuccess() : AssertionFailure(); }

    static std::string SeatOfPlayer() {
        return Player().Entity()->GetComponent<OccupantComponent>()->Vessel().value_or(EntityId()).ToString();
    }

    AssertionResult CanGetUp() {
        const auto isStanding = [] { return !Player().Root()->Parent() && SeatOfPlayer().empty(); };
        if (!isStanding())
            Type({"space"});
        return Within(10, isStanding) ? AssertionSuccess()
                                      : AssertionFailure() << "He is in " << SeatOfPlayer();
    }

    static Vector3 Place() { return Player().Root()->Transform().Position(); }

    AssertionResult CanWalk() {
        ShowButtons();
        const bool hasPhone = Part<DeviceInfo>().IsPhone();
        // After a hunt with a record, the champion is shown for some seconds without it.
        if (hasPhone && !Within(10, [] { return static_cast<bool>(Find("Walk", "Ring")); }))
            return AssertionFailure() << "There is no thumb stick.";
        // Whoever has been knocked out lies for some seconds.
        for (int i = 0; i < 3; ++i) {
            for (const auto& [key, direction] : {std::pair("w", Vector2(0, 1)), {"s", Vector2(0, -1)},
                     {"a", Vector2(-1, 0)}, {"d", Vector2(1, 0)}}) {
                if (hasPhone ? WalksByStick(direction) : WalksByKey(key))
                    return AssertionSuccess();
            }
        }
        const Vector3 at = Place();
        AssertionResult stuck = AssertionFailure();
        stuck << fmt::format("He remains at {}, {}, {}. Around him:", at.x, at.y, at.z);
        std::vector<Handle<Collider>> around(20);
        around.resize(static_cast<std::size_t>(Physics::OverlapSphere(at + Axis::Up * 0.8f, 0.6f, around)));
        return stuck << NamesOf(around);
    }

    // He may have hidden them, and with them a phone's thumb stick.
    void ShowButtons() {
        if (const auto hud = FindAny<HUD::HUDSwitcher>(); hud && hud->_desktopCanvasGroup->Alpha() < 1)
            Type({"f1"});
    }

    bool Walks() {
        return Within(1, [start = Place()] { return Distance(Place(), start) > 0.5f; });
    }

    bool WalksByKey(const std::string& key) {
        Input().Write("<Keyboard>/" + key, 1);
        const bool walks = Walks();
        Input().Write("<Keyboard>/" + key, 0);
        return walks;
    }

    // Pushes the stick that is on the screen.
    bool WalksByStick(const Vector2& direction) {
        constexpr float Push = 100;
        const Vector2 thumb = MiddleOf(Find("Walk", "Ring")->Transform());
        Input().Write("<Touchscreen>/touch0/position", thumb);
        Input().Write("<Touchscreen>/touch0/press", 1);
        Turn(SecondsPerFrame);
        Input().Write("<Touchscreen>/touch0/position", thumb + direction * Push);
        const bool walks = Walks();
        Input().Write("<Touchscreen>/touch0/press", 0);
        return walks;
    }

    AssertionResult CanLookAround() {
        const auto direction = [] { return Camera::Main()->Transform().Forward(); };
        const Vector3 before = direction();
        Input().Write("<Gamepad>/rightStick", Vector2(1, 0));
        const bool hasTurned = Within(2, [&] { return Distance(direction(), before) > 0.2f; });
        Input().Write("<Gamepad>/rightStick", Vector2(0));
        return hasTurned ? AssertionSuccess() : AssertionFailure();
    }

    AssertionResult CanOpenWardrobe() {
        ShowButtons();
        if (!Within(5, [] { return CanPress("Wardrobe"); }))
            return AssertionFailure() << "There is no button on " << FrontScreen();
        Press("Wardrobe");
        const bool isOpen = Within(10, [] { return FrontScreen() == "Wardrobe"; });
        return isOpen ? AssertionSuccess() : AssertionFailure() << FrontScreen() << " is in front";
    }

    AssertionResult CanTakeSomething() {
        const int coffee = AssetOf(Content::BuildCoffee).Id();
        Player().Hold(coffee, LocalPlayerController::HoldableOriginType::HotBar, true);
        const bool isHeld = Within(10, [&] {
            const auto held = IsInWorld() ? Player().HoldableInHand() : nullptr;
            return held && held->Item->Id() == coffee;
        });
        return isHeld ? AssertionSuccess() : AssertionFailure() << "He holds " << Held();
    }

    // After an ad that was closed early, the game waits some seconds for a late reward.
    AssertionResult IsSoundOn() {
        return AssertionResult(Within(10, [] { return !Part<Sound>().IsPaused(); }));
    }

    // --- What the server has, too ---

    // Whether the game comes to have the same as the server.
    template <class T>
    AssertionResult IsSame(
        T (*inGame)(), T (*onServer)(LocalServer::Rooms& rooms, const LocalServer::Player& player)) {
        const auto known = [&] {
            return Servers.Locked([&](LocalServer::Rooms& rooms) -> std::optional<T> {
                const LocalServer::Player* const player = rooms.Find(UserId());
                return player ? std::optional(onServer(rooms, *player)) : std::nullopt;
            });
        };
        if (Within(10, [&] { return known() == inGame(); }))
            return AssertionSuccess();
        return AssertionFailure() << "The game has " << testing::PrintToString(inGame())
                                  << ", the server has " << testing::PrintToString(known());
    }

    AssertionResult IsHandRight() {
        return IsSame<std::string>(
            [] { return Player().Holdable()->TryGetHeld().value_or(EntityId()).ToString(); },
            [](LocalServer::Rooms&, const LocalServer::Player& player) {
                const auto& slots = player.Room->Slots;
                const auto hand = slots.find(Player().HoldableSlotId().ToString());
                return hand == slots.end() ? "" : hand->second;
            });
    }

    AssertionResult IsSeatRight() {
        return IsSame<std::string>(&SeatOfPlayer, [](LocalServer::Rooms&, const LocalServer::Player& player) {
            const auto& slots = player.Room->Slots;
            const auto seat =
                std::ranges::find(slots, player.Entity, [](const auto& slot) { return slot.second; });
            return seat == slots.end() ? "" : seat->first;
        });
    }

    AssertionResult AreCarsRight() {
        return IsSame<std::set<std::string>>(
            [] {
                std::set<std::string> cars;
                for (const auto& [owner, car] : ServiceLocator::Get<VehicleService>()->VehicleByPlayer())
                    cars.insert(car.ToString());
                return cars;
            },
            [](LocalServer::Rooms&, const LocalServer::Player& player) {
                std::set<std::string> cars;
                for (const auto& [id, entity] : player.Room->Entities) {
                    if (entity.Item.value_or(0) / LocalServer::ItemsPerKind == LocalServer::VehicleKind)
                        cars.insert(id);
                }
                return cars;
            });
    }

    AssertionResult ArePlayersRight() {
        return IsSame<std::set<std::string>>(
            [] {
                std::set<std::string> players;
                for (const auto& [id, player] : ServiceLocator::Get<PlayerService>()->PlayersByUserId()) {
                    if (player->Entity())
                        players.insert(id.ToString());
                }
                return players;
            },
            [](LocalServer::Rooms& rooms, const LocalServer::Player& own) {
                std::set<std::string> players;
                for (const LocalServer::Player* player : rooms.PlayersIn(*own.Room))
                    players.insert(player->UserId);
                return players;
            });
    }

    const Callback<void(const LogEntry&)> _listener = Log::Written().Subscribe([this](const LogEntry& entry) {
        if (entry.Level == LogLevel::Exception && !(HasDisturbedRequests() && IsOfRequest(entry.Failure)))
            ADD_FAILURE() << entry.Message << "\n" << entry.Trace;
    });
};

}

TEST_P(RandomPlayerTest, HeCanAlwaysReturnToTheHud) {
    constexpr int StepsBetweenChecks = 40;
    // By keys he can choose to quit, too.
    const auto plays = [this] { return !HasFailure() && !Game.IsQuitting(); };
    for (int steps = NumberFrom("STEPS", 90); steps > 0 && plays(); --steps) {
        DoSomething();
        if (StepCount() % StepsBetweenChecks == 0 && plays())
            CheckPromises();
    }
    // He may close the game wherever he is.
    Game.ShutDown();
}

INSTANTIATE_TEST_SUITE_P(
    Seeds, RandomPlayerTest, testing::ValuesIn(Seeds()), testing::PrintToStringParamName());
