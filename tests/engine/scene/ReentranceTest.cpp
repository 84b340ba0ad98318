/*
 * Stress test for changes made to the scene while the engine is in the middle of calling back into
 * it. Copied trees of Rascal components do random things to random nodes from their callbacks,
 * routines, tasks and event handlers, and these actions set off further callbacks. The shared
 * Mischief part holds the random source and the number of actions left, which bounds the nesting.
 * A run depends on its seed, so a failing one can be repeated.
 */
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/values/Random.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

// What the components below share.
struct Mischief {
    Random Choice{1};
    // How many more actions may happen.
    int Left = 0;
    Event<void()> Happened;
};

// Declared early because ActOn copies this template, while the builder itself needs the complete
// Rascal.
void BuildRascals(SceneNode& root);

// Collects handles to the nodes before choosing one, and gives null when there are none. The
// visitor gets constant nodes, hence the cast.
Handle<SceneNode> AnyNode() {
    std::vector<Handle<SceneNode>> all;
    for (const Handle<Scene>& scene : Part<Scenes>().All()) {
        for (const Handle<SceneNode>& root : scene->Roots()) {
            root->VisitTree([&](const SceneNode& node) {
                all.emplace_back(const_cast<SceneNode&>(node));
                return false;
            });
        }
    }
    return all.empty() ? nullptr : Part<Mischief>().Choice.Pick(all);
}

// Does something random to a random object of the scene, which may be its own, in every callback.
class Rascal : public Component {
public:
    ~Rascal() override {
        // An exception that leaves a destructor ends the program, so this call goes through
        // Log::Guard, unlike those in the callbacks.
        Log::Guard([] { Act(); });
    }

    void OnCreated() override {
        _whenDestroyed = LifeToken().Register(&Act);
        Act();
    }

    void OnEnabled() override { Act(); }

    void OnStarted() override { Act(); }

    void OnPhysicsStep() override { Act(); }

    void OnFrame() override { Act(); }

    void OnLate() override { Act(); }

    void OnDisabled() override { Act(); }

    void OnDestroyed() override { Act(); }

    void OnParentChanged() override { Act(); }

private:
    static void Act() {
        auto& mischief = Part<Mischief>();
        if (mischief.Left == 0 || mischief.Choice.Range(0, 3) == 0)
            return;
        // Counted before acting, because the action can lead back into Act through other
        // callbacks. With 300 left, at most 300 actions can nest.
        --mischief.Left;
        if (const Handle<SceneNode> node = AnyNode()) {
            ActOn(*node);
            // ActOn may have destroyed the node, so the handle is tested again before its use.
            if (const Handle<Rascal> other = node ? node->Get<Rascal>() : nullptr)
                other->BeActedOn();
        }
    }

    static void ActOn(SceneNode& node) {
        switch (Part<Mischief>().Choice.Range(0, 12)) {
        case 0:
            return DestroyNow(node);
        case 1:
            return Destroy(node);
        case 2:
            return node.SetActive(false);
        case 3:
            return node.SetActive(true);
        case 4:
            return node.SetParent(nullptr);
        case 5:
            return node.SetParent(AnyNode().Get());
        case 6:
            node.Add<Rascal>();
            return;
        case 7:
            node.AddChild("child").Add<Rascal>();
            return;
        case 8:
            if (Part<Mischief>().Choice.Range(0, 5) == 0)
                Part<Scenes>().UnloadAll();
            return;
        default:
            Copy(TemplateOf(BuildRascals), node);
        }
    }

    void BeActedOn() {
        auto& mischief = Part<Mischief>();
        switch (mischief.Choice.Range(0, 10)) {
        case 0:
            return DestroyNow(*this);
        case 1:
            return SetEnabled(!IsEnabled());
        case 2:
            return StopAllRoutines();
        case 3:
            StartRoutine(ActForAWhile());
            return;
        case 4:
            return ActLater().Forget();
        case 5:
            mischief.Happened.Subscribe(this, &Rascal::Hear);
            return;
        case 6:
            return mischief.Happened.Unsubscribe(this, &Rascal::Hear);
        case 7:
            // Reaches Act through Hear, so handlers may subscribe, unsubscribe or raise again
            // while the event is still being raised.
            return mischief.Happened.Raise();
        default:
            return;
        }
    }

    void Hear() { Act(); }

    Routine ActOnce() {
        co_await NextFrame();
        Act();
    }

    Routine ActForAWhile() {
        co_await ActOnce();
        // The condition acts too, so the routine's own object may vanish while the condition is
        // being evaluated.
        co_await WaitUntil([] {
            Act();
            return Part<Mischief>().Choice.Range(0, 2) == 0;
        });
        Act();
    }

    Task<> ActLater() {
        Act();
        // Longer than two turns of 0.02 seconds, so the object can be destroyed during the wait.
        co_await AttachToken(DelayTask(0.05), LifeToken());
        Act();
    }

    CancellationRegistration _whenDestroyed;
};

void BuildRascals(SceneNode& root) {
    root.Add<Rascal>();
    root.AddChild("child").Add<Rascal>();
}

}

// Sanitizers find the errors here. Calls that are impossible at their moment throw exceptions, which are
// fine.
TEST(ReentranceTest, AnythingMayBeDoneInAnyCallback) {
    Log::SetPrinted(false);
    for (std::uint32_t seed = 1; seed <= 30; ++seed) {
        SCOPED_TRACE(seed);
        Runtime game;
        // Nothing acts yet, since Left is still 0: the five trees are complete before the seed and
        // the allowance are set.
        for (int i = 0; i < 5; ++i)
            Copy(TemplateOf(BuildRascals));
        auto& mischief = Part<Mischief>();
        mischief.Choice = Random(seed);
        mischief.Left = 300;
        for (int i = 0; i < 30; ++i)
            game.Turn(0.02);
        // Leaves actions for the callbacks that run while the game is destroyed at the end of this
        // pass.
        mischief.Left = 30;
    }
    Log::SetPrinted(true);
}
