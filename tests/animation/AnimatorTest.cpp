/*
 * Drives animators frame by frame and checks which states run, where the bones end up and which
 * events are raised. A test fills the controller with parameters, layers and states, AddFigure
 * builds a small skeleton that uses it, and Turn lets time pass. Behaviours and the listener write
 * what happens to one shared Trace, which TakeLines empties, so an expectation covers just the
 * lines since the last look. Most clips hold a bone at a fixed x, which makes a bone's place tell
 * which clips are at work and with what share.
 */
#include "animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/values/Random.h"
#include "support/EngineTest.h"

using namespace Engine;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace {

constexpr float Precise = 0.0001f;

// What happened, in order.
struct Trace {
    std::vector<std::string> Lines;
};

void Note(std::string line) {
    Part<Trace>().Lines.push_back(std::move(line));
}

class RecordingBehaviour : public StateBehaviour {
public:
    // The ending tells a blended change from an immediate one: at the start of a blend the layer
    // is already in transition when the new state is entered.
    void OnStateEntered(Animator& animator, const AnimatorStateInfo& info) override {
        Note(
            fmt::format("{} entered{}", info.Name, animator.IsInTransition(info.Layer) ? " in a blend" : ""));
    }

    void OnStateFrame(Animator&, const AnimatorStateInfo& info) override {
        Note(fmt::format("{} frame", info.Name));
    }

    void OnStateLeft(Animator&, const AnimatorStateInfo& info) override {
        Note(fmt::format("{} left", info.Name));
    }
};

class Listener : public Component {
public:
    // Joins the method and its text without a space, so "walk" with "L" becomes "walkL", and an
    // event without a text leaves the bare name.
    void OnMessage(std::string_view method, const std::string& text) override {
        Note(fmt::format("{}{}", method, text));
    }
};

// Holds the bone at this place for a second.
Ref<AnimationClip> Still(std::string bone, float x) {
    const auto clip = Make<AnimationClip>();
    clip->SetName(fmt::format("{} {}", bone, x));
    // A single key gives a curve with the same value at all times.
    clip->Move(bone, {{0, {x, 0, 0}}});
    clip->SetLooping(true);
    return clip;
}

}

class AnimatorTest : public EngineTest {
protected:
    std::vector<std::string> TakeLines() { return std::exchange(Part<Trace>().Lines, {}); }

    // Builds Figure > Hips > Arm > Hand, with Leg beside Arm. The controller is handed over here,
    // so a test that wants its states in the figure adds them first.
    Animator& AddFigure() {
        SceneNode& figure = NewNode("Figure");
        SceneNode& hips = figure.AddChild("Hips");
        hips.AddChild("Arm").AddChild("Hand");
        hips.AddChild("Leg");
        auto& animator = figure.Add<Animator>();
        animator.SetController(*Controller);
        return animator;
    }

    static float PlaceOf(Animator& animator, std::string_view bone) {
        // The bone must exist, as the result of the search is used unchecked. The place is
        // relative to the parent, so movement of the bones above doesn't show.
        return animator.Node().FindDescendant(bone)->Transform().LocalPosition().x;
    }

    const Ref<AnimatorController> Controller = Make<AnimatorController>();
};

TEST_F(AnimatorTest, StatesAreEnteredAndLeftAroundTheirBlends) {
    Controller->AddBool("moving");
    Controller->AddTrigger("jump");
    AnimatorLayer& layer = Controller->AddLayer("Base");
    AnimatorState& idle = layer.AddState("idle").Play(*Still("Hips", 0)).Add<RecordingBehaviour>();
    AnimatorState& walk =
        layer.AddState("walk").Play(*Still("Hips", 1)).SetTag("fast").Add<RecordingBehaviour>();
    AnimatorState& jump = layer.AddState("jump").Play(*Still("Hips", 5)).Add<RecordingBehaviour>();
    idle.To(walk).If("moving").Over(0.2f);
    walk.To(jump).If("jump");
    jump.To(idle).After(1);
    Animator& animator = AddFigure();
    EXPECT_EQ(animator.CurrentState()->Name, "idle");
    EXPECT_EQ(animator.Behaviours<RecordingBehaviour>().size(), 3);

    Turn(0.1);
    EXPECT_THAT(TakeLines(), ElementsAre("idle entered", "idle frame"));
    animator.SetBool(Animator::Hash("moving"), true);
    // The blend begins in this frame with a share of 0. Both states get their frame while it
    // lasts, and idle is still the current one.
    Turn(0.1);
    EXPECT_THAT(TakeLines(), ElementsAre("walk entered in a blend", "idle frame", "walk frame"));
    Turn(0.1);
    // 0.1 of the 0.2 seconds have passed, so the bone is halfway between 0 and 1.
    EXPECT_THAT(PlaceOf(animator, "Hips"), FloatNear(0.5f, Precise));
    EXPECT_EQ(animator.CurrentState()->Name, "idle");
    EXPECT_EQ(animator.NextState()->Tag, "fast");
    TakeLines();

    // A transition begins only when the former blend has ended and the state has had a frame of its own.
    animator.SetTrigger(Animator::Hash("jump"));
    // Brings the blend to 0.21 of 0.2 seconds and so ends it. The trigger is set already but has
    // to wait for the next frame.
    Turn(0.11);
    EXPECT_THAT(TakeLines(), ElementsAre("idle left", "walk frame"));
    EXPECT_FALSE(animator.IsInTransition());
    // This transition has no blend time, so leaving, entering and the first frame all fall into
    // one turn, and the bone is at 5 at once.
    Turn(0.1);
    EXPECT_THAT(TakeLines(), ElementsAre("walk left", "jump entered", "jump frame"));
    EXPECT_FALSE(animator.GetBool(Animator::Hash("jump"))) << "A trigger is used up.";
    EXPECT_THAT(PlaceOf(animator, "Hips"), FloatNear(5, Precise));

    Turn(0.3, 3);
    EXPECT_THAT(animator.CurrentState()->NormalizedTime, FloatNear(0.9f, Precise));
    // The exit at 1 has been passed, but this frame still belongs to jump. The change to idle
    // comes with the next one.
    Turn(0.3);
    EXPECT_THAT(animator.CurrentState()->NormalizedTime, FloatNear(1.2f, Precise)) << "The end is shown.";
    Turn();
    EXPECT_EQ(animator.CurrentState()->Name, "idle");

    animator.SetTrigger(Animator::Hash("jump"));
    animator.ResetTrigger(Animator::Hash("jump"));
    // "moving" is still true, so the figure goes from idle to walk again and would go on to jump
    // if the trigger were left.
    Turn(0.5, 4);
    EXPECT_EQ(animator.CurrentState()->Name, "walk") << "The trigger was taken back.";
    // The normalized time of a looping clip counts on past 1 and doesn't start again with the
    // loop.
    EXPECT_GT(animator.CurrentState()->NormalizedTime, 1);
}

// Gives random commands, and compares each frame with a simple model of the rules.
TEST_F(AnimatorTest, RandomCommandsAgreeWithASimpleModel) {
    struct Transition {
        int From;
        int To;
        int Parameter;
        float Blend;
    };

    constexpr int StateCount = 6;
    constexpr int TriggerCount = 4;
    // The fixed seed gives the same commands in each run, so a failure at some frame can be
    // repeated.
    Random random(7);
    const std::array<float, 3> blends{0, 0.1f, 0.35f};
    std::vector<Transition> transitions;
    std::vector<int> ids;
    for (int i = 0; i < TriggerCount; ++i) {
        Controller->AddTrigger(std::to_string(i));
        ids.push_back(Animator::Hash(std::to_string(i)));
    }
    AnimatorLayer& layer = Controller->AddLayer("Base");
    std::vector<AnimatorState*> states;
    for (int i = 0; i < StateCount; ++i)
        states.push_back(&layer.AddState(std::to_string(i)).Play(*Still("Hips", static_cast<float>(i))));
    for (int i = 0; i < 4 * StateCount; ++i) {
        // Both ends may be the same state, and several transitions may share a trigger. The order
        // of adding matters, because the first one that fits is taken.
        const Transition& transition =
            transitions.emplace_back(Transition{random.Range(0, StateCount), random.Range(0, StateCount),
                random.Range(0, TriggerCount), blends[static_cast<std::size_t>(random.Range(0, 3))]});
        states[static_cast<std::size_t>(transition.From)]
            ->To(*states[static_cast<std::size_t>(transition.To)])
            .If(std::to_string(transition.Parameter))
            .Over(transition.Blend);
    }
    Animator& animator = AddFigure();
    const auto lower = Make<AnimatorOverrideController>(Controller);
    // The overrides are stacked: upper replaces clips of lower, which replaces clips of the
    // controller.
    const auto upper = Make<AnimatorOverrideController>(lower);
    // Holds the place of the replacing clip for lower (0) and upper (1), by state. 0 means no
    // replacement, which is unambiguous because the spares lie at 10 to 19.
    std::array<std::array<float, StateCount>, 2> replaced{};
    std::vector<Ref<AnimationClip>> spares;
    for (int i = 10; i < 20; ++i)
        spares.push_back(Still("Hips", static_cast<float>(i)));

    // The state added first is where the layer starts, and a next of -1 means that no blend is
    // running.
    int current = 0;
    int next = -1;
    double blended = 0;
    double duration = 0;
    std::array<bool, TriggerCount> triggers{};
    int taken = 0;
    for (int frame = 0; frame < 5000; ++frame) {
        const auto trigger = static_cast<std::size_t>(random.Range(0, TriggerCount));
        const int wish = random.Range(0, 12);
        // Of the twelve wishes, 0 to 2 set a trigger, 3 takes one back, 4 and 5 change an
        // override, 6 switches to the upper controller and the rest do nothing.
        if (wish < 3) {
            animator.SetTrigger(ids[trigger]);
            triggers[trigger] = true;
        } else if (wish == 3) {
            animator.ResetTrigger(ids[trigger]);
            triggers[trigger] = false;
        } else if (wish < 6) {
            const auto place = static_cast<std::size_t>(wish - 4);
            const auto original = static_cast<std::size_t>(random.Range(0, StateCount));
            const bool isBack = random.Range(0, 3) == 0;
            const auto& spare = spares[static_cast<std::size_t>(random.Range(0, 10))];
            (place == 0 ? lower : upper)->Apply({{Controller->Clips()[original], isBack ? nullptr : spare}});
            replaced[place][original] = isBack ? 0 : spare->Tracks()[0].Move.At(0).x;
        } else if (wish == 6) {
            // The model keeps its state, blend and triggers here, so the animator has to carry
            // them over to the override controller too.
            animator.SetController(*upper);
        }
        // Gives 0 to 0.12 seconds, so frames without time are tried as well.
        const double seconds = random.Range(0, 5) * 0.03;
        Turn(seconds);

        // The first frame only enters the first state. A trigger set before it stays set for the
        // next frame.
        if (frame > 0) {
            // During a blend no transition is looked for, and triggers set meanwhile are kept
            // until it is over.
            if (next >= 0) {
                blended += seconds;
            } else {
                const auto transition = std::ranges::find_if(transitions, [&](const Transition& candidate) {
                    return candidate.From == current &&
                           triggers[static_cast<std::size_t>(candidate.Parameter)];
                });
                if (transition != transitions.end()) {
                    // Just the trigger of the chosen transition is used up; the others stay set.
                    triggers[static_cast<std::size_t>(transition->Parameter)] = false;
                    next = transition->To;
                    duration = static_cast<double>(transition->Blend);
                    blended = 0;
                    ++taken;
                }
            }
        }
        // Comes after the search, so a blend of 0 begins and ends in the same frame, while a frame
        // that ends a longer blend can't start another. The small margin absorbs rounding in the
        // summed times.
        if (next >= 0 && blended >= duration - 1e-6)
            current = std::exchange(next, -1);
        ASSERT_EQ(animator.CurrentState()->Name, std::to_string(current)) << frame;
        ASSERT_EQ(animator.NextState() ? animator.NextState()->Name : "-1", std::to_string(next)) << frame;
        for (std::size_t i = 0; i < TriggerCount; ++i)
            ASSERT_EQ(animator.GetBool(ids[i]), triggers[i]) << frame;
        const auto shown = [&](int state) {
            const auto index = static_cast<std::size_t>(state);
            if (animator.Controller() == Controller)
                return static_cast<float>(state);
            // The upper replacement wins, then the lower, then the clip itself: with 17 in upper
            // and 14 in lower, state 2 is shown at 17, and at 14 once upper is taken back.
            return replaced[1][index] > 0   ? replaced[1][index]
                   : replaced[0][index] > 0 ? replaced[0][index]
                                            : static_cast<float>(state);
        };
        // There is no division by 0, because a blend without duration has already ended above and
        // left next at -1.
        const float share = next < 0 ? 0 : static_cast<float>(blended / duration);
        const float expected = next < 0 ? shown(current) : Lerp(shown(current), shown(next), share);
        ASSERT_THAT(PlaceOf(animator, "Hips"), FloatNear(expected, 0.001f)) << frame;
    }
    // Guards against a run that agrees merely because hardly anything happened.
    EXPECT_GT(taken, 500);
}

TEST_F(AnimatorTest, LayersMoveTheBonesOfTheirMaskByTheirWeight) {
    const auto base = Still("Hips", 1);
    base->Move("Arm", {{0, {2, 0, 0}}});
    Controller->AddLayer("Base").AddState("all").Play(*base);
    const auto wave = Still("Hand", 10);
    wave->Move("Hips", {{0, {10, 0, 0}}});
    wave->Turn("Arm", {{0, FromEuler(0, 0, 90)}});
    // The mask names Arm but takes in Hand below it. At half weight the hand goes from 0 to 5 of
    // 10 and the arm turns 45 of 90 degrees, while Hips, which the clip moves too, stays with the
    // base layer.
    Controller->AddLayer("Arms").SetMask({"Arm"}).SetWeight(0.5f).AddState("wave").Play(*wave);
    // A state without a clip must leave the bones to the layers below.
    Controller->AddLayer("Quiet").AddState("nothing");
    Animator& animator = AddFigure();
    Transform& arm = animator.Node().FindDescendant("Arm")->Transform();
    Turn();
    EXPECT_THAT(PlaceOf(animator, "Hips"), FloatNear(1, Precise)) << "not in the mask";
    EXPECT_THAT(PlaceOf(animator, "Arm"), FloatNear(2, Precise)) << "not moved by the upper clip";
    EXPECT_THAT(PlaceOf(animator, "Hand"), FloatNear(5, Precise));
    EXPECT_THAT(Angle(arm.LocalRotation(), FromEuler(0, 0, 45)), FloatNear(0, 0.1f));

    EXPECT_EQ(animator.LayerIndex("Nobody"), -1);
    // -1 is what LayerIndex gives for an unknown name, so it has to be accepted here without harm
    // to the other layers.
    animator.SetLayerWeight(-1, 1);
    animator.SetLayerWeight(animator.LayerIndex("Arms"), 1);
    Turn();
    EXPECT_THAT(PlaceOf(animator, "Hand"), FloatNear(10, Precise));
    // Without weight the hand must return to its rest at 0 and not stay where the last frame put
    // it.
    animator.SetLayerWeight(animator.LayerIndex("Arms"), 0);
    Turn();
    EXPECT_THAT(PlaceOf(animator, "Hand"), FloatNear(0, Precise));
    EXPECT_THAT(Angle(arm.LocalRotation(), Quaternion(1, 0, 0, 0)), FloatNear(0, 0.1f));
}

TEST_F(AnimatorTest, ABlendKeepsItsClipsInStepAndRaisesOnlyTheHeaviestClipsEvents) {
    const auto clip = [](const char* step, float length, float x) {
        const auto made = Still("Hips", x);
        made->SetLength(length);
        // The steps fall at the start and the middle of each clip, so clips of different length
        // can be kept in step by their share of a loop.
        made->AddEvent(0, step, "L");
        made->AddEvent(length / 2, step, "R");
        return made;
    };
    Controller->AddFloat("speed");
    // Each clip's place equals its speed, so the blended place should be the speed itself. The 2
    // at the end doubles the pace of the last clip.
    Controller->AddLayer("Base").AddState("go").PlayBlend(
        "speed", {{2, *clip("walk", 1, 2)}, {6, *clip("run", 0.5f, 6)}, {12, *clip("run", 0.5f, 12), 2}});
    Animator& animator = AddFigure();
    animator.Node().Add<Listener>();
    const auto expectSteps = [&](float speed, double seconds, const std::vector<std::string>& steps) {
        animator.SetFloat(Animator::Hash("speed"), speed);
        Turn(seconds / 10, 10);
        EXPECT_THAT(TakeLines(), testing::ElementsAreArray(steps)) << speed;
        // Speeds beyond the outer clips take the nearest one: 0 gives 2, and 20 gives 12.
        EXPECT_THAT(PlaceOf(animator, "Hips"), FloatNear(std::clamp(speed, 2.0f, 12.0f), 0.001f));
    };
    Turn();
    EXPECT_THAT(TakeLines(), ElementsAre("walkL"));
    // The slightly longer second makes sure that the loop's end is crossed, where the next L lies.
    expectSteps(0, 1.01, {"walkR", "walkL"});
    // One and a half loops in a second.
    expectSteps(4.01f, 2 / 3.0, {"runR", "runL"});
    // Just below the middle of 2 and 6 the walk weighs more, so its events are raised though the
    // run still plays along. At about 1.475 loops a second, 0.7 seconds make a little more than
    // one loop.
    expectSteps(3.9f, 0.7, {"walkR", "walkL"});
    expectSteps(6, 0.5, {"runR", "runL"});
    // At double pace the half-second clip completes its loop in 0.25 seconds.
    expectSteps(20, 0.25, {"runR", "runL"});
}

TEST_F(AnimatorTest, BonesComeAndGoWhileTheFigureMoves) {
    const auto clip = Still("Hips", 1);
    // The figure has no Tail yet, so at first this track has nothing to move and must do no harm.
    clip->Move("Tail", {{0, {3, 0, 0}}});
    Controller->AddLayer("Base").AddState("all").Play(*clip);
    Animator& animator = AddFigure();
    Turn();
    SceneNode& hips = *animator.Node().FindDescendant("Hips");
    // The second round shows that a bone is found again after one of the same name was destroyed.
    for (int i = 0; i < 2; ++i) {
        SceneNode& tail = hips.AddChild("Tail");
        tail.Transform().SetLocalPosition({10, 0, 0});
        Turn();
        // The place the bone came with is its rest, and the clip is added to it: 10 + 3.
        EXPECT_EQ(PlaceOf(animator, "Tail"), 13);
        DestroyNow(tail);
        Turn();
    }
    EXPECT_EQ(PlaceOf(animator, "Hips"), 1);

    // Things attached to a bone are not animated, and neither is a bone that has left the skeleton.
    SceneNode& tail = hips.AddChild("Tail");
    SceneNode& ribbon = tail.AddChild("Ribbon");
    ribbon.Transform().SetLocalPosition({5, 0, 0});
    Turn();
    EXPECT_EQ(ribbon.Transform().Position().x, 1 + 3 + 5);
    // Outside the skeleton the node keeps the place it is given, although the clip still has a
    // track of that name.
    tail.SetParent(nullptr);
    tail.Transform().SetPosition({50, 0, 0});
    Turn();
    EXPECT_EQ(tail.Transform().Position().x, 50);

    auto& skeleton = animator.Node().Require<Skeleton>();
    // The clip's 1 is added to the new rest: 7 + 1 = 8.
    skeleton.SetRest(skeleton.IndexOf("Hips"), {{7, 0, 0}});
    Turn();
    EXPECT_EQ(PlaceOf(animator, "Hips"), 8);
}

TEST_F(AnimatorTest, UnseenFiguresNeedNoPosesButTheirEventsAreRaised) {
    const auto clip = Make<AnimationClip>();
    clip->Move("Hips", {{0, {0, 0, 0}}, {1, {1, 0, 0}}});
    clip->AddEvent(0.5f, "half");
    Controller->AddLayer("Base").AddState("all").Play(*clip);
    Animator& animator = AddFigure();
    animator.Node().Add<Listener>();
    // Gives the figure something a camera can see, on which the culling depends.
    auto& renderer = animator.Node().FindDescendant("Hips")->Add<MeshRenderer>();
    renderer.SetMesh(Part<Primitives>().Box());
    renderer.SetSharedMaterial(Make<Material>(Color::White));
    SceneNode& camera = NewNode("Camera");
    camera.Add<Camera>();
    camera.Transform().SetPosition({0, 0, 100});
    animator.SetCulling(AnimatorCulling::SkipUnseen);
    // These frames take no time, so the clip is still at its start when the 0.6 seconds begin.
    Turn(0, 3);
    Turn(0.6);
    EXPECT_EQ(PlaceOf(animator, "Hips"), 0);
    EXPECT_THAT(TakeLines(), ElementsAre("half"));

    camera.Transform().SetPosition({0, 0, -10});
    // No time passes here, yet the bone is beyond 0.5 at once: the state's time ran on unseen, and
    // just the pose was left out.
    Turn(0, 2);
    EXPECT_GT(PlaceOf(animator, "Hips"), 0.5f);

    camera.Transform().SetPosition({0, 0, 100});
    Turn(0, 2);
    animator.SetCulling(AnimatorCulling::AlwaysPose);
    // Out of sight again, but now posed: 0.6 + 0.4 brings the clip to its end at 1.
    Turn(0.4);
    EXPECT_EQ(PlaceOf(animator, "Hips"), 1);
}

namespace {

// Calls the test's function during each frame.
class CallingBehaviour : public StateBehaviour {
public:
    // Must be set before the first frame, since calling an empty std::function throws.
    std::function<void(Animator&)> _function;

    void OnStateFrame(Animator& animator, const AnimatorStateInfo&) override { _function(animator); }
};

}

TEST_F(AnimatorTest, BehavioursMayDoAnythingToTheirOwnFigure) {
    const auto other = Make<AnimatorController>();
    other->AddLayer("Base").AddState("other").Play(*Still("Hips", 4));
    // Each deed pulls something away from the animator in the middle of its own frame: the
    // controller, the active node, the component, a bone or the whole figure. The last one throws.
    const std::vector<std::function<void(Animator&)>> deeds{
        [&](Animator& animator) { animator.SetController(*other); },
        [](Animator& animator) { animator.Node().SetActive(false); },
        [](Animator& animator) { DestroyNow(animator); },
        [](Animator& animator) {
            if (const Handle<SceneNode> hips = animator.Node().FindDescendant("Hips"))
                DestroyNow(*hips);
        },
        [](Animator& animator) { DestroyNow(animator.Node()); },
        [](Animator&) { throw InvalidOperationError("Meddled."); },
    };
    for (const auto& deed : deeds) {
        const auto controller = Make<AnimatorController>();
        controller->AddLayer("Base")
            .AddState("first")
            .Play(*Still("Hips", 1))
            .Add<CallingBehaviour>([&](CallingBehaviour& behaviour) { behaviour._function = deed; });
        Animator& animator = AddFigure();
        animator.SetController(*controller);
        // The further frames show whether the animator still copes after the deed, and not just
        // during it.
        Turn(0.1, 3);
    }
    // The throwing deed is logged once in each of its three frames, and the other five log
    // nothing.
    EXPECT_THAT(Logged(LogLevel::Exception), testing::SizeIs(3));
    // The first root is the figure of the first deed, which now follows the other controller and
    // so holds its hips at 4.
    Handle<SceneNode> first = Part<Scenes>().Active().Roots()[0];
    EXPECT_EQ(first->FindDescendant("Hips")->Transform().LocalPosition().x, 4);
}

TEST_F(AnimatorTest, RefusesParametersAndClipsThatTheControllerDoesNotHave) {
    AnimatorState& state = Controller->AddLayer("Base").AddState("only");
    EXPECT_THROW(state.To(state).If("speed"), ArgumentError);
    Controller->AddFloat("speed");
    // A name can be used once, even if the second parameter has another type.
    EXPECT_THROW(Controller->AddInt("speed"), ArgumentError);
    const auto overriding = Make<AnimatorOverrideController>(Controller);
    // This clip is newly made, so it isn't among the controller's clips, which are the ones that
    // can be replaced.
    EXPECT_THROW(overriding->Apply({{Still("Hips", 1), nullptr}}), ArgumentError);
    Animator& animator = AddFigure();
    // Unlike the mistakes above, setting a parameter as the wrong type doesn't throw; the value
    // just stays 0.
    animator.SetInt(Animator::Hash("speed"), 3);
    EXPECT_EQ(animator.GetFloat(Animator::Hash("speed")), 0);
}
