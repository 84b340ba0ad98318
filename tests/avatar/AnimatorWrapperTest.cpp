/*
 * Checks how the wrapper swaps the clips of a running animator without a visible jump. A small
 * controller is built whose clips each hold the hips at a place of their own, so one number tells
 * which clip is seen: 0 or less for the controller's clips, above 0 for replacements. A request
 * sets a category's number and its change flag, which leads the state machine back to its safe
 * state, where the clips can be replaced. The tests then let frames pass and read the place.
 */
#include "avatar/animation/PlayerAnimatorWrapper.h"
#include "avatar/animation/PlayerOverrideExitState.h"
#include "avatar/animation/PlayerSafeState.h"
#include "engine/scene/Scene.h"
#include "engine/values/Random.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::AnimatorExtras;
using namespace Quenlow::Zimbary::Gameplay::Animation;
using QLCore::Animator::PlayerSafeState;
using testing::ElementsAre;
using testing::FloatNear;
using enum PlayerOverrideTypes;

namespace {

constexpr float Frame = 0.02f;
// A blend takes five frames of 0.02 seconds.
constexpr float Blend = 0.1f;

// Holds the hips at this place for a second.
Ref<AnimationClip> Still(std::string name, float x, bool isLooping = true) {
    const auto clip = Make<AnimationClip>();
    clip->SetName(std::move(name));
    clip->Move("Hips", {{0, {x, 0, 0}}});
    clip->SetLooping(isLooping);
    return clip;
}

// The variant decides which clip is replaced and whether the new one loops. It must fit the state
// that the controller enters for it: the one that plays once or the loop.
Ref<PlayerGestureAnimationData> Gesture(DefaultVariants variant, float x) {
    auto gesture = Make<PlayerGestureAnimationData>();
    gesture->_overrides._variant = variant;
    gesture->_overrides.Add(
        variant == DefaultVariants::Once ? PlayerClips::SIMPLE_GESTURE : PlayerClips::GESTURE_SIMPLE_LOOP,
        *Still("", x, variant != DefaultVariants::Once));
    return gesture;
}

// A state that plays replaced clips, on its way from the safe state and back.
void AddOverride(AnimatorState& safe, AnimatorState& state, const std::string& category, int variant) {
    // A category has two parameters: a number under its own name, which selects the variant, and a
    // flag with this suffix for a change under way. A state is entered when the number fits and
    // the flag is off, and left when the flag is set or the number becomes None.
    const std::string changeState = category + "ChangeState";
    safe.To(state).IfEqual(category, variant).IfNot(changeState).Over(Blend);
    state.To(safe).If(changeState).Over(Blend);
    state.To(safe).IfEqual(category, OverrideParameters::None).Over(Blend);
    state.Add<PlayerOverrideExitState>([category, variant](PlayerOverrideExitState& behaviour) {
        // The category must be the name of an enumerator, because the result is used without a
        // check.
        behaviour._category = *FindEnumerator<PlayerOverrideTypes>(category);
        // Variant 0 ends by itself, so its number has to be reset without a request. A loop waits
        // for one.
        behaviour._shouldAutoReset = variant == 0;
        behaviour._exitWithMovement = true;
    });
}

Ref<AnimatorController> MakeController() {
    auto controller = Make<AnimatorController>();
    controller->AddFloat("speed");
    // Both parameters exist for each category, also for those that have no states here.
    for (const auto& [value, name] : EnumeratorsOf<PlayerOverrideTypes>()) {
        controller->AddInt(std::string(name), OverrideParameters::None);
        controller->AddBool(std::string(name) + "ChangeState");
    }
    AnimatorLayer& layer = controller->AddLayer("Base");
    AnimatorState& safe = layer.AddState("Idle").Play(*Still("IDLE", 0));
    safe.Add<PlayerSafeState>([](PlayerSafeState& behaviour) { behaviour._category = Gestures; });
    // The state leads back to itself while a change is requested. A request made during idling
    // thus enters the safe state again, as one made during a gesture does.
    safe.To(safe).If("GesturesChangeState");
    AnimatorState& once = layer.AddState("Once").Play(*Still("SIMPLE_GESTURE", -1, false)).SetTag("Gesture");
    AnimatorState& loop = layer.AddState("Loop").Play(*Still("GESTURE_SIMPLE_LOOP", -2)).SetTag("Gesture");
    AddOverride(safe, once, "Gestures", 0);
    // Leaves when the clip has played through once, after its one second.
    once.To(safe).After(1).Over(Blend);
    AddOverride(safe, loop, "Gestures", 1);
    // Both arm layers play this one clip, so a replacement for one is seen in the other.
    const Ref<AnimationClip> hold = Still("HOLDABLE_SIMPLE_LOOP", -3);
    for (const char* name : {"HoldableHoldArm", "HoldableHoldUpperBody"}) {
        // The weight is 0 until a test raises it, so these layers do not disturb the tests of
        // gestures.
        AnimatorLayer& arms = controller->AddLayer(name).SetWeight(0);
        AnimatorState& rest = arms.AddState("Rest");
        rest.Add<PlayerSafeState>([name = std::string(name)](PlayerSafeState& behaviour) {
            behaviour._category = *FindEnumerator<PlayerOverrideTypes>(name);
        });
        rest.To(rest).If(std::string(name) + "ChangeState");
        AddOverride(rest, arms.AddState("Hold").Play(*hold), name, 1);
    }
    return controller;
}

}

class AnimatorWrapperTest : public EngineTest {
protected:
    AnimatorWrapperTest()
        : Animated(NewNode("Figure").Add<Animator>()) {
        // The clips move a node of this name, so it is added before the controller is set. The
        // wrapper comes last, when the animator is complete.
        Animated.Node().AddChild("Hips");
        Animated.SetController(*MakeController());
        Wrapper->Initialize(Animated);
    }

    float Shown() const { return Animated.Node().FindDescendant("Hips")->Transform().LocalPosition().x; }

    // Twenty frames are 0.4 seconds: enough to blend out and in again, 0.1 each, but less than the
    // second that a single gesture lasts.
    void Settle() { Turn(Frame, 20); }

    void RequestGesture(const Ref<PlayerGestureAnimationData>& gesture) {
        Wrapper->SetOverrideParameter(Gestures, gesture.Get());
    }

    Animator& Animated;
    const Ref<PlayerAnimatorWrapper> Wrapper = Make<PlayerAnimatorWrapper>();
    const Ref<PlayerGestureAnimationData> Wave = Gesture(DefaultVariants::Once, 1);
    const Ref<PlayerGestureAnimationData> Dance = Gesture(DefaultVariants::SimpleLoop, 2);
    const Ref<PlayerGestureAnimationData> Spin = Gesture(DefaultVariants::SimpleLoop, 3);
};

TEST_F(AnimatorWrapperTest, ClipsAreReplacedOnlyWhileTheyCannotBeSeen) {
    // No clip can be replaced safely before the first frame. Of the requests until then, the latest one
    // counts.
    RequestGesture(Spin);
    // The flag shows that the change is still waiting. The result is 2 for Dance and not 3 for the
    // earlier request.
    RequestGesture(Dance);
    EXPECT_TRUE(Animated.GetBool(Animator::Hash("GesturesChangeState")));
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 2);

    RequestGesture(Spin);
    float last = Shown();
    for (int i = 0; i < 20; ++i) {
        // The hips move by at most 3, so a blend of five frames moves them 0.6 in each. With half
        // as much again the limit is 0.9, and replacing Dance by Spin in plain sight would jump by
        // 1.
        Turn(Frame);
        // No jump is larger than the blend makes it.
        EXPECT_LT(std::abs(Shown() - last), 3 * 1.5f * Frame / Blend);
        last = Shown();
    }
    EXPECT_FLOAT_EQ(last, 3);

    // A request for nothing ends the gesture and takes its replacement away, as the next step
    // shows.
    Wrapper->SetOverrideParameter(Gestures, nullptr);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 0);
    // The original clip plays again.
    Animated.SetInt(Animator::Hash("Gestures"), 1);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), -2);
}

TEST_F(AnimatorWrapperTest, OneGestureFollowsAnotherAndMovementEndsBoth) {
    // After this frame the animator is in its safe state, so the first request can be carried out
    // soon.
    Turn(Frame);
    RequestGesture(Wave);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 1);
    // Requested during the blend from the former gesture to idling.
    TurnUntil([this] { return Animated.IsInTransition(); }, Frame);
    // The same gesture is requested again before the first has faded out, and it must still play a
    // second time.
    RequestGesture(Wave);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 1);
    // Sixty frames are 1.2 seconds, more than the clip's one, so the gesture has ended without a
    // request.
    Turn(Frame, 60);
    EXPECT_FLOAT_EQ(Shown(), 0);

    RequestGesture(Dance);
    Settle();
    // Movement ends the running gesture, and the one requested during it does not start.
    Animated.SetFloat(Animator::Hash("speed"), 1);
    RequestGesture(Spin);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 0);
    // The ignored request does not block a later one.
    Animated.SetFloat(Animator::Hash("speed"), 0);
    RequestGesture(Spin);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 3);
}

// Random steps look for an order of requests that leaves the machine stuck. The seed is fixed, so
// a failing round can be repeated, and nothing is reset between rounds, so each starts from what
// the last one left.
TEST_F(AnimatorWrapperTest, AfterQuickRequestsAndStopsTheLastOneWins) {
    Random random(17);
    const std::vector<Ref<PlayerGestureAnimationData>> gestures = {Wave, Dance, Spin};
    for (int round = 0; round < 300; ++round) {
        const int steps = random.Range(1, 6);
        for (int step = 0; step < steps; ++step) {
            // The upper end is excluded: 0 to 2 here, so a third of the steps are stops, and the
            // same range picks one of the three gestures.
            if (random.Range(0, 3) == 0)
                Wrapper->ResetOverrideParameter(Gestures);
            else
                RequestGesture(gestures[static_cast<std::size_t>(random.Range(0, 3))]);
            // Between 0 and 8 frames pass. Requests can thus follow each other within one frame,
            // during a blend of five, or after it.
            Turn(Frame, random.Range(0, 9));
        }
        const bool isDancing = random.Range(0, 2) == 0;
        if (isDancing)
            RequestGesture(Dance);
        else
            Wrapper->ResetOverrideParameter(Gestures);
        Settle();
        ASSERT_THAT(Shown(), FloatNear(isDancing ? 2 : 0, 0.001f)) << "in round " << round;
    }
}

TEST_F(AnimatorWrapperTest, TwoHoldingLayersShareTheirClips) {
    Turn(Frame);
    const auto torch = Make<PlayerHoldableAnimationData>();
    torch->_overrides._variant = DefaultVariants::SimpleLoop;
    torch->_overrides.Add(PlayerClips::HOLDABLE_SIMPLE_LOOP, *Still("", 4));
    Wrapper->SetLayerWeight(HoldableHoldArm, 1);
    Wrapper->SetLayerWeight(HoldableHoldUpperBody, 1);
    Wrapper->SetOverrideParameter(HoldableHoldArm, torch.Get());
    Settle();
    Wrapper->SetOverrideParameter(HoldableHoldUpperBody, torch.Get());
    // The first layer lets go of the clip while the second still shows it. The replacement must
    // stay until both have been reset, so 4 is expected and not -3.
    Wrapper->ResetOverrideParameter(HoldableHoldArm);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 4);
    Wrapper->ResetOverrideParameter(HoldableHoldUpperBody);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 0);
}

TEST_F(AnimatorWrapperTest, ASecondInitializationKeepsReplacedClipsAndReportsEachEndOnce) {
    Turn(Frame);
    int ends = 0;
    const PlayerAnimatorWrapper::ExitListener listener([&](auto& state) {
        // Runs when a state of the category is left, here for the change from Dance to Spin.
        EXPECT_EQ(state.Category(), Gestures);
        ++ends;
    });
    Wrapper->RegisterStateExitListener(Gestures, listener);
    RequestGesture(Dance);
    Settle();
    // Initializing again must neither bring the original clip back, which would show -2, nor
    // register the wrapper twice, which would count the next end as two.
    Wrapper->Initialize(Animated);
    Wrapper->OnRebind();
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 2);
    RequestGesture(Spin);
    Settle();
    EXPECT_FLOAT_EQ(Shown(), 3);
    EXPECT_EQ(ends, 1);
    Wrapper->UnregisterStateExitListener(Gestures, listener);
    // Ends Spin as well, but the listener has been removed, so the count stays at 1.
    Wrapper->ResetOverrideParameter(Gestures);
    Settle();
    EXPECT_EQ(ends, 1);

    const auto broken = Make<PlayerGestureAnimationData>();
    // The key is written past Add, which takes an enumerator. A name that belongs to no
    // replaceable clip has to be refused with an exception.
    broken->_overrides._keys = {"HANDSTAND"};
    broken->_overrides._values = {Still("", 5)};
    EXPECT_THROW(Wrapper->ApplySimpleOverride(*broken), InvalidOperationError);
}
