#include "boot/InWorldTest.h"
#include "player/chat/ChatBalloon.h"
#include "session/features/ChatFeature.h"
#include "world/entities/messages/GestureMessage.h"
#include "world/entities/messages/TransformMessage.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Character::RemotePlayable;
using ChatSystem::ChatBalloon;

namespace {

// What players in the square see and hear of each other.
class SocialLifeTest : public InWorldTest {
protected:
    SocialLifeTest()
        : InWorldTest(Entry::Later) {
        Begin();
        AllowChat();
        EnterWorld();
    }

    static void Say(const std::string& line) {
        Controller().Connection()->Chat->SendChatMessage(Server::Generated::ROOM, line);
    }
};

}

TEST_F(SocialLifeTest, AChatMessageIsShownOverThePlayersHead) {
    const auto balloon = Player().Root()->GetInChildren<ChatBalloon>(Inactive::Included);
    const auto& walk = Player().CharacterView()->CurrentCustomWalk;
    TurnUntil([&] { return walk.Value() != nullptr; }, SecondsPerFrame);
    for (const std::string line : {"Hello there!", "\U0001F602"}) {
        Say(line);
        TurnUntil(
            [&] { return balloon->Node().IsActive() && balloon->_content->Text() == line; }, SecondsPerFrame);
        const float height = balloon->Transform().Position().y - Player().Root()->Transform().Position().y;
        EXPECT_GT(height, 1.7f);
        EXPECT_LT(height, 2.5f);
    }
    // An emoji also plays a sound.
    const auto laughs = [](const Handle<AudioSource>& source) {
        return source->IsPlaying() && source->_clip && source->_clip->Name() == "Gesture";
    };
    TurnUntil([&] { return std::ranges::any_of(FindAll<AudioSource>(), laughs); }, SecondsPerFrame);
}

TEST_F(SocialLifeTest, WhoeverHasStoppedTypingIsNotShownTypingEvenIfOneHasGoneAwayMeanwhile) {
    const OtherPlayer other = MakeOther("Ann");
    const Handle<RemotePlayable> ann = WaitForOther();
    const auto balloon = ann->GetInChildren<ChatBalloon>(Inactive::Included);
    const auto type = [&](bool isTyping) {
        Server::Generated::IsTypingRequest typing;
        typing.set_istyping(isTyping);
        other.Server->SendRoomMessage(
            "itm", BytesOf(typing.SerializeAsString()), Gravelwing::Delivery::Reliable);
        TurnUntil([&] { return balloon->Node().IsActive() == isTyping; }, SecondsPerFrame);
    };
    const Vector3 place = ann->Transform().Position();
    Player().TeleportTo(place + Axis::Right * 2.0f, Axis::Forward).Forget();
    Turn(SecondsPerFrame);
    type(true);
    Player().TeleportTo(place + Axis::Right * 30.0f, Axis::Forward).Forget();
    Turn(SecondsPerFrame);
    type(false);
}

TEST_F(SocialLifeTest, ADanceIsSeenAlsoRightAfterAStepAndBeforeAnother) {
    using namespace Entities::Messages;
    using MovementController::RemoteInterpolator;
    constexpr int Twist = 200011;
    const OtherPlayer other = MakeOther("Ann");
    const Handle<RemotePlayable> ann = WaitForOther();
    const Entities::EntityId id = ann->PlayerController()->Entity()->Id();
    const Vector3 start = ann->Transform().Position();
    auto& dispatcher = ServiceLocator::Get<Entities::EntitySystem>()->Dispatcher();
    const auto walk = [&](float way, float height = 0) {
        dispatcher.Dispatch(Make<TransformMessage>(
            false, Server::DataStructures::RemoteEntityState{.Id = id,
                       .Position = start + Axis::Right * way + Axis::Up * height,
                       .Sequence = RemoteInterpolator::CalculateSequence(Clock::RealTime())}));
    };
    for (const float way : {0.02f, 0.3f, 0.6f, 0.7f, 0.7f, 0.7f, 0.7f, 0.9f, 1.1f, 1.1f, 1.1f}) {
        walk(way);
        if (way == 0.3f)
            dispatcher.Dispatch(Make<GestureMessage>(id, Twist));
        Turn(1 / 60.0, 4);
    }
    Turn(1 / 60.0, 120);
    const auto animator = ann->PlayerController()->Animator().Animator();
    EXPECT_EQ(animator->CurrentState()->Tag, "Gesture");

    // She walks on, and then hops. Her own client may not have begun the dance yet, so it doesn't end either.
    for (const bool hops : {false, true}) {
        int samplesInGesture = 0;
        for (int i = 0; i < 40; ++i) {
            const float flight = static_cast<float>(i % 13) / 13;
            walk(1.1f + 0.2f * static_cast<float>(hops ? 39 : i), hops ? 4 * flight * (1 - flight) : 0);
            Turn(1 / 60.0, 4);
            samplesInGesture += animator->CurrentState()->Tag == "Gesture";
        }
        EXPECT_LT(samplesInGesture, 15);
        Turn(1 / 60.0, 120);
        EXPECT_EQ(animator->CurrentState()->Tag, "Gesture");
    }
}

TEST_F(SocialLifeTest, APlayerWhoFallsOffTheWorldReturnsToHisSpawnPoint) {
    const Vector3 start = Player().Root()->Transform().Position();
    Player().TeleportTo({300, 0, 0}, Axis::Forward).Forget();
    Turn(SecondsPerFrame);
    TurnUntil(
        [&] { return Distance(Player().Root()->Transform().Position(), start) < 0.5f; }, SecondsPerFrame);
}

TEST_F(SocialLifeTest, AJumpMakesASound) {
    const auto source = Player().Root()->GetInChildren<AudioSource>();
    TurnUntil([&] { return Player().CharacterView()->IsReady(); }, SecondsPerFrame);
    Type({"space"});
    TurnUntil([&] { return source->IsPlaying(); }, SecondsPerFrame);
}
