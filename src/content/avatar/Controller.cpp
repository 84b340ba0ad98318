#include "content/avatar/Controller.h"

#include "avatar/animation/PlayerOverrideExitState.h"
#include "avatar/animation/PlayerSafeState.h"
#include "avatar/view/FigureGlide.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/Motions.h"

namespace Content::Avatar {

using namespace Engine;
using QLCore::Animator::PlayerSafeState;
using Quenlow::AnimatorExtras::DefaultVariants;
using Quenlow::AnimatorExtras::OverrideParameters;
using Quenlow::AnimatorExtras::PlayerClips;
using Quenlow::Zimbary::Gameplay::Animation::PlayerOverrideExitState;
using Quenlow::Zimbary::Gameplay::Avatar::FigureGlide;
using enum Quenlow::Zimbary::Gameplay::Animation::PlayerOverrideTypes;
using Category = Quenlow::Zimbary::Gameplay::Animation::PlayerOverrideTypes;

namespace {

// A figure that is slower than this, in units a second, stands.
constexpr float Slow = 0.12f;
constexpr float Quick = 0.12f;
constexpr float Smooth = 0.2f;

std::string ChangeOf(Category category) {
    return EnumeratorName(category) + "ChangeState";
}

// On while the body plays a gesture.
constexpr const char* IsGesturing = "IsGesturing";

// Sets the parameter above when the animator enters the state.
class GestureMark final : public StateBehaviour {
public:
    bool _isGesture = false;

    void OnStateEntered(Animator& animator, const AnimatorStateInfo&) override {
        animator.SetBool(Animator::Hash(IsGesturing), _isGesture);
    }
};

void AddParameters(AnimatorController& controller) {
    for (const char* const name : {"speed", "horizontalSpeed", "verticalSpeed", "SurfaceType"})
        controller.AddFloat(name);
    // Without grounding information, a figure counts as standing on the ground.
    controller.AddBool("onGround", true);
    controller.AddBool("Dead");
    controller.AddBool(IsGesturing);
    for (const auto& [category, name] : EnumeratorsOf<Category>()) {
        controller.AddInt(std::string(name), OverrideParameters::None);
        controller.AddBool(ChangeOf(category));
    }
}

void MakeSafe(AnimatorState& state, Category category) {
    state.Add<PlayerSafeState>([category](PlayerSafeState& safe) { safe._category = category; });
}

// The animator states of a category of replaceable clips. They are entered from a safe state and return to
// it. The clips can play in three ways: once, as a simple loop, or as a loop with transitions in and out.
class OverrideStates {
public:
    using Conditions = std::vector<std::function<void(AnimatorTransition&)>>;

    struct Clips {
        PlayerClips Once;
        PlayerClips SimpleLoop;
        PlayerClips In;
        PlayerClips Loop;
        std::optional<PlayerClips> Out;
    };

    OverrideStates(AnimatorLayer& layer, Category category, const Clips& clips, const std::string& tag)
        : _category(category)
        , _blend(category == Interactable ? FigureGlide::Duration : Smooth)
        , _once(AddState(layer, clips.Once, tag))
        , _simpleLoop(AddState(layer, clips.SimpleLoop, tag))
        , _in(AddState(layer, clips.In, tag))
        , _loop(AddState(layer, clips.Loop, tag))
        , _out(clips.Out ? &AddState(layer, *clips.Out, tag) : nullptr) {
        for (AnimatorState* const state : {&_once, &_simpleLoop, &_loop}) {
            state->Add<PlayerOverrideExitState>([category](PlayerOverrideExitState& exit) {
                exit._category = category;
                exit._shouldAutoReset = true;
            });
        }
    }

    // Adds a behaviour to all states that lead into an override or play it.
    template <class T, class F>
    void Add(F author) const {
        for (AnimatorState* const state : {&_once, &_simpleLoop, &_in, &_loop})
            state->Add<T>(author);
    }

    void EnterFrom(AnimatorState& safe) const {
        const auto enter = [&](const AnimatorState& state, DefaultVariants variant) {
            safe.To(state)
                .IfEqual(EnumeratorName(_category), static_cast<int>(variant))
                .IfNot(ChangeOf(_category))
                .Over(_blend);
        };
        enter(_once, DefaultVariants::Once);
        enter(_simpleLoop, DefaultVariants::SimpleLoop);
        enter(_in, DefaultVariants::SmoothLoop);
    }

    // Leaves the override when the figure walks, jumps or falls. These states must not be safe: the next
    // override would begin and end there again and again while the figure moves.
    void LeaveToMove(const AnimatorState& walk, const AnimatorState& jump, const AnimatorState& fall) const {
        for (AnimatorState* const state : {&_once, &_simpleLoop, &_loop}) {
            state->To(walk).IfAbove("horizontalSpeed", Slow).Over(_blend);
            state->To(jump).IfAbove("verticalSpeed", 2).Over(0.06f);
            state->To(fall).IfBelow("verticalSpeed", -3).Over(_blend);
        }
        _in.To(_loop).IfAbove("speed", Slow).Over(Quick);
    }

    void LeaveTo(const AnimatorState& safe, Conditions others = {}) const {
        others.emplace_back([this](AnimatorTransition& transition) {
            transition.IfEqual(EnumeratorName(_category), OverrideParameters::None);
        });
        others.emplace_back([this](AnimatorTransition& transition) { transition.If(ChangeOf(_category)); });
        for (const auto& holds : others) {
            holds(_once.To(safe).Over(_blend));
            holds(_simpleLoop.To(safe).Over(_blend));
            // The way out leads through the loop state, so that only that state reports the end of the
            // override.
            holds(_in.To(_loop).Over(Quick));
            holds(_loop.To(_out ? *_out : safe).Over(_out ? Quick : _blend));
        }
        _once.To(safe).After(1).Over(_blend);
        _in.To(_loop).After(1).Over(Quick);
        if (_out)
            _out->To(safe).After(0.8f).Over(Smooth);
    }

private:
    static AnimatorState& AddState(AnimatorLayer& layer, PlayerClips clip, const std::string& tag) {
        return layer.AddState(EnumeratorName(clip)).SetTag(tag).Play(BaseClip(clip));
    }

    Category _category;
    float _blend;
    AnimatorState& _once;
    AnimatorState& _simpleLoop;
    AnimatorState& _in;
    AnimatorState& _loop;
    AnimatorState* _out;
};

void AddBody(AnimatorController& controller) {
    using enum PlayerClips;
    AnimatorLayer& layer = controller.AddLayer("Base");
    // There are two equal standing states. If a new override arrives too late for the transition that is
    // running, the layer passes to the other one and starts the override from there.
    AnimatorState& stand = layer.AddState("Stand").Play(BaseClip(IDLE));
    AnimatorState& ready = layer.AddState("Ready").Play(BaseClip(IDLE));
    AnimatorState& move =
        layer.AddState("Move").PlayWalkBlend("horizontalSpeed", {{2, BaseClip(WALK)}, {6, BaseClip(RUN)}});
    AnimatorState& jump = layer.AddState("Jump").SetTag("Leap").Play(BaseClip(JUMP_IN));
    AnimatorState& fly = layer.AddState("Fly").SetTag("Leap").Play(BaseClip(JUMP_TOP_LOOP));
    AnimatorState& fall = layer.AddState("Fall").SetTag("Leap").Play(BaseClip(JUMP_FALL_LOOP));
    AnimatorState& land = layer.AddState("Land").Play(BaseClip(LANDING));
    AnimatorState& swim = layer.AddState("Swim").Play(BaseClip(SWIMMING));
    AnimatorState& drift = layer.AddState("Float").Play(BaseClip(SWIMMING_FLOATING));
    AnimatorState& dead = layer.AddState("Dead").Play(BaseClip(ADAM_POSE_DEATH_IN));
    const OverrideStates seats(layer, Interactable,
        {INTERACTABLE_ONCE, INTERACTABLE_SIMPLE_LOOP, INTERACTABLE_LOOP_IN, INTERACTABLE_LOOP,
            INTERACTABLE_LOOP_OUT},
        "Interactable");
    const OverrideStates gestures(layer, Gestures,
        {SIMPLE_GESTURE, GESTURE_SIMPLE_LOOP, GESTURE_SMOOTH_LOOP_IN, GESTURE_SMOOTH_LOOP, std::nullopt},
        "Gesture");

    gestures.Add<GestureMark>([](GestureMark& mark) { mark._isGesture = true; });
    // All gestures end in one of these states.
    for (AnimatorState* const state : {&stand, &move, &jump, &fall})
        state->Add<GestureMark>();

    const std::array standing{&stand, &ready};
    const std::array moving{&move, &jump, &fly, &fall, &land, &swim, &drift};
    for (std::size_t i = 0; i < standing.size(); ++i) {
        AnimatorState& state = *standing[i];
        AnimatorState& twin = *standing[1 - i];
        MakeSafe(state, Interactable);
        MakeSafe(state, Gestures);
        state.To(dead).If("Dead").Over(Quick);
        seats.EnterFrom(state);
        gestures.EnterFrom(state);
        state.To(twin).If(ChangeOf(Interactable)).Over(Quick);
        state.To(twin).If(ChangeOf(Gestures)).Over(Quick);
    }
    // Sitting down interrupts any movement.
    for (AnimatorState* const state : moving) {
        state->To(dead).If("Dead").Over(Quick);
        state->To(stand).If(ChangeOf(Interactable)).Over(Quick);
    }
    seats.LeaveTo(stand, {[](AnimatorTransition& transition) { transition.If("Dead"); }});
    gestures.LeaveToMove(move, jump, fall);
    gestures.LeaveTo(
        stand, {[](AnimatorTransition& transition) { transition.If("Dead"); },
                   [](AnimatorTransition& transition) { transition.If(ChangeOf(Interactable)); }});
    dead.To(stand).IfNot("Dead").Over(0.35f);

    for (AnimatorState* const state : {&stand, &ready, &move, &swim, &drift, &land}) {
        state->To(jump).IfNot("onGround").IfAbove("verticalSpeed", 2).Over(0.06f);
        state->To(fall).IfNot("onGround").IfBelow("verticalSpeed", -3).Over(Smooth);
    }
    for (AnimatorState* const state : {&stand, &ready, &move, &land}) {
        state->To(swim)
            .IfAbove("SurfaceType", 0.5f)
            .IfAbove("horizontalSpeed", Slow)
            .If("onGround")
            .Over(0.3f);
        state->To(drift).IfAbove("SurfaceType", 0.5f).If("onGround").Over(0.3f);
    }
    for (AnimatorState* const state : {&stand, &ready})
        state->To(move).IfAbove("horizontalSpeed", Slow).If("onGround").Over(Quick);
    move.To(stand).IfBelow("horizontalSpeed", Slow).Over(Smooth);

    for (AnimatorState* const state : {&jump, &fly, &fall}) {
        state->To(land).If("onGround").IfBelow("verticalSpeed", 1).Over(0.06f);
    }
    jump.To(fly).After(1).Over(0.15f);
    fly.To(fall).IfBelow("verticalSpeed", -3).Over(0.25f);
    // A figure that keeps moving leaves the landing early.
    land.To(move).After(0.2f).IfAbove("horizontalSpeed", Slow).Over(0.15f);
    land.To(stand).After(0.85f).Over(Smooth);

    for (AnimatorState* const state : {&swim, &drift}) {
        state->To(move).IfBelow("SurfaceType", 0.5f).IfAbove("horizontalSpeed", Slow).Over(0.3f);
        state->To(stand).IfBelow("SurfaceType", 0.5f).Over(0.3f);
    }
    swim.To(drift).IfBelow("horizontalSpeed", Slow).Over(0.3f);
    drift.To(swim).IfAbove("horizontalSpeed", Slow).Over(0.25f);
}

// Adds the layer with the pose for holding a thing in the hand. Gestures move the hand together with the
// thing.
void AddHold(AnimatorController& controller, Category category, Bone mask) {
    AnimatorLayer& layer = controller.AddLayer(EnumeratorName(category)).SetMask({std::string(NameOf(mask))});
    AnimatorState& free = layer.AddState("Free");
    AnimatorState& hold = layer.AddState("Hold").Play(BaseClip(PlayerClips::HOLDABLE_DEFAULT));
    // Unlike the free state it is not safe, so that the pose's clip stays.
    AnimatorState& gesture = layer.AddState("Gesture");
    MakeSafe(free, category);
    free.To(hold)
        .IfNotEqual(EnumeratorName(category), OverrideParameters::None)
        .IfNot(ChangeOf(category))
        .Over(Smooth);
    free.To(free).If(ChangeOf(category));
    hold.Add<PlayerOverrideExitState>(
        [category](PlayerOverrideExitState& exit) { exit._category = category; });
    for (AnimatorState* const state : {&hold, &gesture}) {
        state->To(free).IfEqual(EnumeratorName(category), OverrideParameters::None).Over(Smooth);
        state->To(free).If(ChangeOf(category)).Over(Quick);
    }
    hold.To(gesture).If(IsGesturing).Over(Smooth);
    gesture.To(hold).IfNot(IsGesturing).Over(Smooth);
}

void AddUse(AnimatorController& controller) {
    using enum PlayerClips;
    AnimatorLayer& layer =
        controller.AddLayer(EnumeratorName(HoldableUse)).SetMask({std::string(NameOf(Bone::Spine))});
    AnimatorState& free = layer.AddState("Free");
    MakeSafe(free, HoldableUse);
    const OverrideStates uses(layer, HoldableUse,
        {HOLDABLE_ONCE, HOLDABLE_SIMPLE_LOOP, HOLDABLE_SMOOTH_LOOP_IN, HOLDABLE_SMOOTH_LOOP,
            HOLDABLE_SMOOTH_LOOP_OUT},
        "Use");
    uses.EnterFrom(free);
    free.To(free).If(ChangeOf(HoldableUse));
    uses.LeaveTo(free);
}

void AddFace(AnimatorController& controller) {
    AnimatorLayer& layer = controller.AddLayer("Face");
    AnimatorState& awake = layer.AddState("Awake").Play(AssetOf(BuildBlinking));
    AnimatorState& asleep = layer.AddState("Asleep").Play(AssetOf(BuildSleepingFace));
    awake.To(asleep).If("Dead").Over(0.3f);
    asleep.To(awake).IfNot("Dead").Over(Quick);
}

}

void BuildController(AnimatorController& controller) {
    AddParameters(controller);
    AddBody(controller);
    AddHold(controller, HoldableHoldArm, Bone::RightShoulder);
    AddHold(controller, HoldableHoldUpperBody, Bone::Spine);
    AddUse(controller);
    AddFace(controller);
}

}
