#include "avatar/animation/PlayerAnimationEventDispatcher.h"
#include "avatar/animation/PlayerAnimatorWrapper.h"
#include "avatar/view/FigureGlide.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/Figure.h"
#include "content/avatar/Motions.h"
#include "content/items/Gestures.h"
#include "content/items/HoldableItems.h"
#include "engine/scene/Scene.h"
#include "engine/values/Random.h"
#include "support/EngineTest.h"
#include "world/items/GestureItem.h"
#include "world/items/HoldableItem.h"
#include "world/slots/BaseSlot.h"

using namespace Engine;
using namespace Content;
using namespace Quenlow;
using namespace Zimbary::Gameplay::Animation;
using AnimatorExtras::DefaultVariants;
using AnimatorExtras::PlayerClips;
using Avatar::Bone;

// A player whose figure glides to a seat and back.
class GlidingPlayer {
public:
    explicit GlidingPlayer(SceneNode& figure)
        : Player(NewNode("Player"))
        , _glide(figure.Add<Zimbary::Gameplay::Avatar::FigureGlide>())
        , _seat(NewNode("Seat").Add<Zimbary::Gameplay::SlotSystem::BaseSlot>()) {
        figure.SetParent(&Player);
        _seat._safeRespawn = NewNode("BeforeSeat").Transform();
    }

    void SitDown(float way, float floor) {
        constexpr float SeatHeight = 0.56f;
        _glide.Begin();
        _seat._safeRespawn->SetPosition({way - 1, floor, 0});
        _seat.Transform().SetPosition({way, floor + SeatHeight, 0});
        Player.SetParent(&_seat.Node(), OnReparent::KeepLocalPlace);
        Player.Transform().SetLocalPosition({0, 0, 0});
    }

    void GetUp(float floor) {
        _glide.Begin();
        Player.SetParent(nullptr, OnReparent::KeepLocalPlace);
        MoveTo(floor);
    }

    void MoveTo(float floor) { Player.Transform().SetPosition({0, floor, 0}); }

    SceneNode& Player;

private:
    Zimbary::Gameplay::Avatar::FigureGlide& _glide;
    Zimbary::Gameplay::SlotSystem::BaseSlot& _seat;
};

class AvatarMotionTest : public EngineTest {
protected:
    AvatarMotionTest()
        : Figure(NewNode("Figure")) {
        Avatar::BuildFigure(Figure);
        Figure.Transform().SetLocalScale(Vector3(Avatar::FigureScale));
        Animator = Figure.Get<Engine::Animator>();
    }

    void SetSpeed(float speed) const {
        Animator->SetFloat(Engine::Animator::Hash("speed"), speed);
        Animator->SetFloat(Engine::Animator::Hash("horizontalSpeed"), speed);
    }

    void SetVerticalSpeed(float speed) const {
        Animator->SetBool(Engine::Animator::Hash("onGround"), speed == 0);
        Animator->SetFloat(Engine::Animator::Hash("verticalSpeed"), speed);
    }

    std::string_view State(int layer = 0) const { return Animator->CurrentState(layer)->Name; }

    const Engine::Transform& At(Bone bone) const {
        return Figure.FindDescendant(Avatar::NameOf(bone))->Transform();
    }

    SceneNode& Figure;
    Handle<Engine::Animator> Animator;
};

TEST_F(AvatarMotionTest, PlantedFeetStayWhereTheyAre) {
    constexpr float Frame = 1.0f / 240;
    for (float speed = 0.5f; speed <= 10; speed += 0.5f) {
        SetSpeed(speed);
        Turn(0.1, 5);
        // Where the heels and balls of both feet have touched the ground.
        std::array<std::optional<float>, 4> touched;
        float slip = 0;
        float lowest = 0;
        for (float way = 0; way < 12; way += speed * Frame) {
            Figure.Transform().SetPosition({0, 0, way});
            Turn(static_cast<double>(Frame));
            const std::array soles{At(Bone::LeftFoot).ToWorld({0, -0.125f, -0.05f}),
                At(Bone::RightFoot).ToWorld({0, -0.125f, -0.05f}),
                At(Bone::LeftToes).ToWorld({0, -0.045f, 0}), At(Bone::RightToes).ToWorld({0, -0.045f, 0})};
            for (std::size_t i = 0; i < soles.size(); ++i) {
                lowest = std::min(lowest, soles[i].y);
                if (soles[i].y > 0.012f)
                    touched[i].reset();
                else if (!touched[i])
                    touched[i] = soles[i].z;
                else
                    slip = std::max(slip, std::abs(soles[i].z - *touched[i]));
            }
        }
        EXPECT_LT(slip, 0.035f) << "at " << speed;
        EXPECT_GT(lowest, -0.015f) << "at " << speed;
    }
}

TEST_F(AvatarMotionTest, PeopleStandWalkJumpLandSwimAndDie) {
    const auto stateAfter = [this](double seconds) {
        Turn(1 / 60.0, static_cast<int>(seconds * 60));
        return State();
    };
    EXPECT_EQ(stateAfter(0.5), "Stand");
    SetSpeed(6);
    EXPECT_EQ(stateAfter(0.5), "Move");
    SetVerticalSpeed(7);
    EXPECT_EQ(stateAfter(0.1), "Jump");
    SetVerticalSpeed(1);
    EXPECT_EQ(stateAfter(0.5), "Fly");
    SetVerticalSpeed(-6);
    EXPECT_EQ(stateAfter(0.4), "Fall");
    SetVerticalSpeed(0);
    EXPECT_EQ(stateAfter(0.1), "Land");
    EXPECT_EQ(stateAfter(0.5), "Move");
    Animator->SetFloat(Engine::Animator::Hash("SurfaceType"), 1);
    EXPECT_EQ(stateAfter(0.5), "Swim");
    SetSpeed(0);
    EXPECT_EQ(stateAfter(0.5), "Float");
    Animator->SetFloat(Engine::Animator::Hash("SurfaceType"), 0);
    EXPECT_EQ(stateAfter(0.5), "Stand");
    Animator->SetBool(Engine::Animator::Hash("Dead"), true);
    EXPECT_EQ(stateAfter(2), "Dead");
    EXPECT_LT(At(Bone::Head).Position().y, 0.4f);
    Animator->SetBool(Engine::Animator::Hash("Dead"), false);
    EXPECT_EQ(stateAfter(0.6), "Stand");
}

TEST_F(AvatarMotionTest, AJumpBeginsWithStraightLegs) {
    Turn(1 / 60.0, 10);
    const auto lengthOfLegs = [this] {
        return Distance(At(Bone::LeftThigh).Position(), At(Bone::LeftFoot).Position());
    };
    const float standing = lengthOfLegs();
    SetVerticalSpeed(8);
    for (int frame = 0; frame < 12; ++frame) {
        Turn(1 / 60.0);
        EXPECT_GT(lengthOfLegs(), standing * 0.97f) << frame;
    }
    EXPECT_EQ(State(), "Jump");
}

TEST_F(AvatarMotionTest, TheHipsKeepTheirHeightWhileAPlayerSitsDownOrGetsUp) {
    GlidingPlayer player(Figure);
    const auto wrapper = Make<PlayerAnimatorWrapper>();
    wrapper->Initialize(*Animator);
    const auto sitting = Make<PlayerSlotAnimationData>();
    sitting->_overrides._variant = DefaultVariants::SimpleLoop;

    struct Case {
        double Frame;
        float Way;
        float Floor;
        // The floor to which he is moved when he has just got up, as by a lift.
        float NextFloor = 0;
    };

    // Also at a low frame rate, to seats that are too far away to glide there, and to and from other floors.
    for (const auto& [frame, way, floor, nextFloor] : {Case{1 / 60.0, 1, 0}, {0.2, 1, 0}, {1 / 60.0, 12, 0},
             {1 / 60.0, 12, 4.6f}, {1 / 60.0, 3, 3.2f}, {1 / 60.0, 3, -3.2f}, {1 / 60.0, 6, 0, 3.2f}}) {
        SCOPED_TRACE(way + floor);
        const auto follow = [&](float ground) {
            for (int i = 0; i < 60; ++i) {
                Turn(frame);
                EXPECT_NEAR(At(Bone::Hips).Position().y - ground, 0.74f, 0.1f) << i;
            }
        };
        SetSpeed(6);
        Turn(frame, 20);
        player.SitDown(way, floor);
        wrapper->SetOverrideParameter(PlayerOverrideTypes::Interactable, sitting.Get());
        SetSpeed(0);
        follow(floor);
        EXPECT_EQ(State(), "INTERACTABLE_SIMPLE_LOOP");
        player.GetUp(floor);
        wrapper->ResetOverrideParameter(PlayerOverrideTypes::Interactable);
        Turn(frame);
        player.MoveTo(nextFloor);
        follow(nextFloor);
        EXPECT_EQ(State(), "Stand");
    }
}

TEST_F(AvatarMotionTest, WhoeverChangesToAFarSeatDoesNotSinkIntoTheFloor) {
    GlidingPlayer player(Figure);
    const auto wrapper = Make<PlayerAnimatorWrapper>();
    wrapper->Initialize(*Animator);
    const auto sitting = Make<PlayerSlotAnimationData>();
    sitting->_overrides._variant = DefaultVariants::SimpleLoop;
    player.SitDown(1, 0);
    wrapper->SetOverrideParameter(PlayerOverrideTypes::Interactable, sitting.Get());
    Turn(1 / 60.0, 60);
    wrapper->ResetOverrideParameter(PlayerOverrideTypes::Interactable);
    player.GetUp(0);
    Turn(1 / 60.0);
    player.SitDown(12, 0);
    wrapper->SetOverrideParameter(PlayerOverrideTypes::Interactable, sitting.Get());
    for (int i = 0; i < 60; ++i) {
        Turn(1 / 60.0);
        EXPECT_GT(At(Bone::Hips).Position().y, 0.6f) << i;
    }
}

TEST_F(AvatarMotionTest, WhoeverSitsDownInALeapDoesNotHangInTheAir) {
    GlidingPlayer player(Figure);
    player.Player.Transform().SetPosition({0, 1.6f, 0});
    SetVerticalSpeed(8);
    Turn(1 / 60.0, 10);
    player.SitDown(1, 0);
    for (float height = 1.6f; height > 0.3f;) {
        Turn(1 / 60.0);
        ASSERT_LT(Figure.Transform().Position().y, height);
        height = Figure.Transform().Position().y;
    }
}

TEST_F(AvatarMotionTest, AGestureAlsoMovesTheHandThatHoldsSomething) {
    const auto wrapper = Make<PlayerAnimatorWrapper>();
    wrapper->Initialize(*Animator);
    const auto heightOfHand = [this] {
        Turn(1 / 60.0, 60);
        return At(Bone::RightHand).Position().y;
    };
    Zimbary::Gameplay::ItemSystem::ListOfItems gestures;
    BuildGestures(gestures);
    const auto& wave = dynamic_cast<Zimbary::Gameplay::Gestures::GestureItem&>(*gestures.Items.front());
    auto& apple = AssetOf(BuildApple);
    wrapper->SetOverrideParameter(PlayerOverrideTypes::HoldableHoldArm, &apple.DefaultHoldStance);
    wrapper->SetOverrideParameter(PlayerOverrideTypes::HoldableUse, apple.States[0].PlayerAnimation.Get());
    const float holding = heightOfHand();
    wrapper->SetOverrideParameter(PlayerOverrideTypes::Gestures, wave.Animation().Get());
    EXPECT_GT(heightOfHand(), holding + 0.3f);
    wrapper->ResetOverrideParameter(PlayerOverrideTypes::Gestures);
    EXPECT_NEAR(heightOfHand(), holding, 0.02f);
}

namespace {

// Clips that replace others, and are named after them.
template <class Data>
Ref<Data> Replace(DefaultVariants variant, const std::vector<PlayerClips>& clips) {
    static int number = 0;
    const auto data = Make<Data>();
    data->_overrides._variant = variant;
    ++number;
    for (const PlayerClips replaced : clips) {
        const auto clip = Make<AnimationClip>();
        clip->SetName(fmt::format("{} {}", number, EnumeratorName(replaced)));
        clip->SetLength(0.3f);
        clip->SetLooping(variant != DefaultVariants::Once);
        data->_overrides.Add(replaced, *clip);
    }
    return data;
}

}

TEST_F(AvatarMotionTest, AGestureEndsWhenItsPlayerWalksAndNotBecauseHeComesToRestSlowly) {
    const auto wrapper = Make<PlayerAnimatorWrapper>();
    wrapper->Initialize(*Animator);
    const auto dance =
        Replace<PlayerGestureAnimationData>(DefaultVariants::SimpleLoop, {PlayerClips::GESTURE_SIMPLE_LOOP});
    wrapper->SetOverrideParameter(PlayerOverrideTypes::Gestures, dance.Get());
    SetSpeed(0.01f);
    Turn(1 / 60.0, 60);
    EXPECT_EQ(State(), "GESTURE_SIMPLE_LOOP");
    const auto next = Replace<PlayerGestureAnimationData>(
        DefaultVariants::SmoothLoop, {PlayerClips::GESTURE_SMOOTH_LOOP_IN, PlayerClips::GESTURE_SMOOTH_LOOP});
    wrapper->SetOverrideParameter(PlayerOverrideTypes::Gestures, next.Get());
    Turn(1 / 60.0, 90);
    EXPECT_EQ(State(), "GESTURE_SMOOTH_LOOP");
    SetSpeed(3);
    Turn(1 / 60.0, 60);
    EXPECT_EQ(State(), "Move");
}

TEST_F(AvatarMotionTest, AJumpIsHeardAlsoOutOfADance) {
    const auto wrapper = Make<PlayerAnimatorWrapper>();
    wrapper->Initialize(*Animator);
    const auto dance =
        Replace<PlayerGestureAnimationData>(DefaultVariants::SimpleLoop, {PlayerClips::GESTURE_SIMPLE_LOOP});
    wrapper->SetOverrideParameter(PlayerOverrideTypes::Gestures, dance.Get());
    Turn(1 / 60.0, 60);
    int jumps = 0;
    Figure.Add<Zimbary::Gameplay::Avatar::AvatarSFX::PlayerAnimationEventDispatcher>().OnJump().Subscribe(
        [&jumps] { ++jumps; });
    SetVerticalSpeed(8);
    Turn(1 / 60.0, 12);
    EXPECT_EQ(jumps, 1);
}

TEST_F(AvatarMotionTest, AfterRandomRequestsTheLastOnePlaysAndIsRemovedAgain) {
    using enum PlayerClips;
    const auto wrapper = Make<PlayerAnimatorWrapper>();
    wrapper->Initialize(*Animator);

    struct Choice {
        PlayerOverrideTypes Category;
        Ref<AnimatorExtras::AAnimationOverride> Data;
        std::string State;
    };

    std::vector<Choice> choices;
    const auto add = [&](PlayerOverrideTypes category, Ref<AnimatorExtras::AAnimationOverride> data,
                         PlayerClips state) {
        choices.push_back({category, std::move(data), EnumeratorName(state)});
    };
    for (int i = 0; i < 2; ++i) {
        using enum DefaultVariants;
        add(PlayerOverrideTypes::Gestures,
            Replace<PlayerGestureAnimationData>(SimpleLoop, {GESTURE_SIMPLE_LOOP}), GESTURE_SIMPLE_LOOP);
        add(PlayerOverrideTypes::Gestures,
            Replace<PlayerGestureAnimationData>(SmoothLoop, {GESTURE_SMOOTH_LOOP_IN, GESTURE_SMOOTH_LOOP}),
            GESTURE_SMOOTH_LOOP);
        add(PlayerOverrideTypes::Interactable,
            Replace<PlayerSlotAnimationData>(SimpleLoop, {INTERACTABLE_SIMPLE_LOOP}),
            INTERACTABLE_SIMPLE_LOOP);
        add(PlayerOverrideTypes::Interactable,
            Replace<PlayerSlotAnimationData>(
                SmoothLoop, {INTERACTABLE_LOOP_IN, INTERACTABLE_LOOP, INTERACTABLE_LOOP_OUT}),
            INTERACTABLE_LOOP);
        add(PlayerOverrideTypes::HoldableUse,
            Replace<PlayerHoldableAnimationData>(SimpleLoop, {HOLDABLE_SIMPLE_LOOP}), HOLDABLE_SIMPLE_LOOP);
    }
    const auto isReplaced = [this](PlayerClips clip) {
        const AnimatorController& controller = *Animator->Controller();
        for (std::size_t i = 0; i < controller.Clips().size(); ++i) {
            if (controller.Clips()[i].Get() == &Avatar::BaseClip(clip))
                return &controller.ClipAt(i) != &Avatar::BaseClip(clip);
        }
        return false;
    };

    Random random(11);
    for (int round = 0; round < 60; ++round) {
        for (int i = random.Range(1, 8); i > 0; --i) {
            const Choice& any =
                choices[static_cast<std::size_t>(random.Range(0, static_cast<int>(choices.size())))];
            if (random.Range(0, 3) == 0)
                wrapper->ResetOverrideParameter(any.Category);
            else
                wrapper->SetOverrideParameter(any.Category, any.Data.Get());
            SetSpeed(random.Range(0, 4) == 0 ? 5.0f : 0.0f);
            Turn(1 / 60.0, random.Range(0, 20));
        }
        SetSpeed(0);
        for (const PlayerOverrideTypes category : {PlayerOverrideTypes::Interactable,
                 PlayerOverrideTypes::Gestures, PlayerOverrideTypes::HoldableUse})
            wrapper->ResetOverrideParameter(category);
        Turn(1 / 60.0, 90);
        const Choice& last =
            choices[static_cast<std::size_t>(random.Range(0, static_cast<int>(choices.size())))];
        wrapper->SetOverrideParameter(last.Category, last.Data.Get());
        Turn(1 / 60.0, 90);
        const int layer =
            last.Category == PlayerOverrideTypes::HoldableUse ? Animator->LayerIndex("HoldableUse") : 0;
        ASSERT_EQ(State(layer), last.State) << "in round " << round;
        ASSERT_TRUE(isReplaced(*FindEnumerator<PlayerClips>(last.State)));
        wrapper->ResetOverrideParameter(last.Category);
        Turn(1 / 60.0, 90);
        ASSERT_THAT(std::string(State(layer)), testing::AnyOf("Stand", "Ready", "Free"));
    }
}
