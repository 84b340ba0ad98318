#include "boot/GameTest.h"
#include "player/chat/ChatBalloon.h"
#include "player/players/PlayerService.h"
#include "session/chat/ChatService.h"
#include "session/features/ChatFeature.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ChatSystem::ChatBalloon;
using ChatSystem::ChatService;

namespace {

// What players in the square see and hear of each other.
class SocialLifeTest : public GameTest {
protected:
    SocialLifeTest() {
        UseBackend();
        Begin();
        // Chat as in countries where it is allowed.
        ServiceLocator::Remove<ChatService>(Utils::AutoDispose::No);
        ServiceLocator::Add(Make<ChatService>(ServiceLocator::Get<ConnectionController>(), false));
        Enter("Robin");
        TurnUntil(
            [] { return ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer() != nullptr; });
        Turn(SecondsPerFrame, 30);
    }

    static Player::LocalPlayerController& Me() {
        return *ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer();
    }

    static void Say(const std::string& line) {
        Controller().Connection()->Chat->SendChatMessage(Server::Generated::ROOM, line);
    }
};

}

TEST_F(SocialLifeTest, AChatMessageIsShownOverThePlayersHead) {
    const auto balloon = Me().Root()->GetInChildren<ChatBalloon>(Inactive::Included);
    const auto& walk = Me().CharacterView()->CurrentCustomWalk;
    TurnUntil([&] { return walk.Value() != nullptr; }, SecondsPerFrame);
    for (const std::string line : {"Hello there!", "\U0001F602"}) {
        Say(line);
        TurnUntil(
            [&] { return balloon->Node().IsActive() && balloon->_content->Text() == line; }, SecondsPerFrame);
        const float height = balloon->Transform().Position().y - Me().Root()->Transform().Position().y;
        EXPECT_GT(height, 1.7f);
        EXPECT_LT(height, 2.5f);
    }
    // An emoji also plays a sound.
    const auto laughs = [](const Handle<AudioSource>& source) {
        return source->IsPlaying() && source->_clip && source->_clip->Name() == "Gesture";
    };
    TurnUntil([&] { return std::ranges::any_of(FindAll<AudioSource>(), laughs); }, SecondsPerFrame);
}

TEST_F(SocialLifeTest, APlayerWhoFallsOffTheWorldReturnsToHisSpawnPoint) {
    const Vector3 start = Me().Root()->Transform().Position();
    Me().TeleportTo({300, 0, 0}, Axis::Forward).Forget();
    Turn(SecondsPerFrame);
    TurnUntil([&] { return Distance(Me().Root()->Transform().Position(), start) < 0.5f; }, SecondsPerFrame);
}

TEST_F(SocialLifeTest, AJumpMakesASound) {
    const auto source = Me().Root()->GetInChildren<AudioSource>();
    TurnUntil([&] { return Me().CharacterView()->IsReady(); }, SecondsPerFrame);
    Type({"space"});
    TurnUntil([&] { return source->IsPlaying(); }, SecondsPerFrame);
}
