#include "boot/GameTest.h"
#include "engine/device/Files.h"
#include "engine/values/Text.h"
#include "engine/values/TypeName.h"
#include "player/players/PlayerService.h"
#include "ui/toasts/ToastService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// Moments on a new player's way into the world, in their order.
enum class Moment { ServicesStart, ServerIsCalled, WorldIsLoaded, NameIsTyped, AvatarIsMade, WorldIsSeen };

class ClosingTest : public GameTest, public testing::WithParamInterface<Moment> {
protected:
    ClosingTest() { UseBackend(); }

    // Plays on until this moment.
    void PlayUntil(Moment moment) {
        using enum Moment;
        StartUntil<ToastSystem::ToastService>();
        if (moment == ServicesStart)
            return;
        WaitForScreen("Connection");
        if (moment < NameIsTyped) {
            Press("New player");
            Press("World");
            TurnUntil(
                [moment] {
                    return moment == ServerIsCalled ? static_cast<bool>(Controller().Connection())
                                                    : IsLoaded("Square");
                },
                SecondsPerFrame);
            return;
        }
        OpenNicknameScreen();
        Fill("Nickname", "Robin");
        if (moment == NameIsTyped)
            return;
        Press("Play as guest");
        if (moment == WorldIsSeen) {
            WaitForScreen("HUD");
        } else {
            TurnUntil(
                [players = ServiceLocator::Get<Player::PlayerService>()] {
                    return players->PlayerAlreadyExists(Controller().Session()->UserId);
                },
                SecondsPerFrame);
        }
    }
};

}

TEST_P(ClosingTest, TheGameCanBeClosedAtAnyMoment) {
    PlayUntil(GetParam());
    const std::string events = DataFolder() + "/events.log";
    const std::string player =
        GetParam() == Moment::WorldIsSeen ? ToLower(Controller().Session()->UserId.ToString()) : "";
    Game.ShutDown();
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Warning), Not(Contains(HasSubstr("have not finished"))));
    if (player.empty())
        return;
    const std::string log = ReadTextFile(events);
    EXPECT_THAT(log.substr(log.find("game_session")), HasSubstr(player)) << "the event names him";
}

INSTANTIATE_TEST_SUITE_P(, ClosingTest,
    testing::Values(Moment::ServicesStart, Moment::ServerIsCalled, Moment::WorldIsLoaded, Moment::NameIsTyped,
        Moment::AvatarIsMade, Moment::WorldIsSeen),
    [](const auto& moment) { return std::string(EnumeratorName(moment.param)); });
