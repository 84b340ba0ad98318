/*
 * Pins down when the engine calls components and in which order, and what happens to objects,
 * routines and references when something is destroyed, moved, failing or shut down. Builder
 * functions fill templates and assets; copies, scenes and new nodes wake and write lines to the
 * shared Trace, which the tests compare with exact lists. TakeLines also empties the record, so an
 * expectation covers only what came after the previous call, and some calls merely discard the
 * lines of the setup. Starting and delayed destruction wait for Turn, so the places of the turns
 * matter.
 */
#include "engine/scene/Scene.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Template.h"
#include "support/EngineTest.h"

using namespace Engine;
using testing::ElementsAre;

namespace {

// Records events in their order. It is a part of the engine, so that templates can reach it.
struct Trace {
    std::vector<std::string> Lines;
};

void Note(std::string line) {
    Part<Trace>().Lines.push_back(std::move(line));
}

class Tracer : public Component {
public:
    std::string _name;
    Handle<Tracer> _friend;
    // Off by default, so that tests of waking and destruction need not list the steps and frames
    // of their turns.
    bool _isTurningFrames = false;

    // Naming the friend shows whether references were already set when the callback came.
    void OnCreated() override { Note(_name + " created" + (_friend ? " with " + _friend->_name : "")); }

    void OnEnabled() override { Note(_name + " enabled"); }

    void OnStarted() override { Note(_name + " started"); }

    void OnPhysicsStep() override { Traced("step"); }

    void OnFrame() override { Traced("frame"); }

    void OnLate() override { Traced("late"); }

    void OnDisabled() override { Note(_name + " disabled"); }

    void OnDestroyed() override { Note(_name + " destroyed"); }

private:
    void Traced(const std::string& callback) {
        if (_isTurningFrames)
            Note(_name + " " + callback);
    }
};

class EarlyTracer : public Tracer {
public:
    // Puts this class before Tracer in every phase of the frame test, although its object is made
    // second there.
    static constexpr int Order = -1;
};

// The two components refer to each other across parent and child, so a copy is right only if both
// references lead to the copied partners.
void BuildPair(SceneNode& root) {
    root.SetName("pair");
    auto& outer = root.Add<Tracer>();
    auto& inner = root.AddChild("child").Add<Tracer>();
    outer._name = "outer";
    inner._name = "inner";
    outer._friend = inner;
    inner._friend = outer;
}

}

class SceneTest : public EngineTest {
protected:
    std::vector<std::string> TakeLines() { return std::exchange(Part<Trace>().Lines, {}); }
};

TEST_F(SceneTest, ACopyWakesParentsFirstWithAllReferencesSet) {
    // The builder has run and set the fields, but nothing in a template wakes, so no line is
    // written.
    Tracer& original = TemplateOf<Tracer>(BuildPair);
    EXPECT_EQ(original._friend->_name, "inner");
    EXPECT_TRUE(TakeLines().empty());

    Tracer& copy = Copy(original);
    EXPECT_NE(&copy, &original);
    // Both objects are created before either is enabled, parent first. OnStarted is not among the
    // lines, as it waits for the next turn.
    EXPECT_THAT(TakeLines(), ElementsAre("outer created with inner", "inner created with outer",
                                 "outer enabled", "inner enabled"));
    Turn();
    EXPECT_THAT(TakeLines(), ElementsAre("outer started", "inner started"));

    copy.Node().SetActive(false);
    copy.Node().SetActive(true);
    // Switching the parent also reaches the child at once. Neither starts a second time.
    EXPECT_THAT(
        TakeLines(), ElementsAre("outer disabled", "inner disabled", "outer enabled", "inner enabled"));
    Destroy(copy.Node());
    EXPECT_TRUE(TakeLines().empty());
    // Taken while the object still exists, since Destroy only takes effect in the turn. Afterwards
    // the handle tests as false, and using it throws.
    const Handle<Tracer> handle = copy;
    Turn();
    EXPECT_THAT(
        TakeLines(), ElementsAre("outer disabled", "inner disabled", "outer destroyed", "inner destroyed"));
    EXPECT_FALSE(handle);
    EXPECT_THROW(handle->Node(), MissingReferenceError);
}

TEST_F(SceneTest, NothingWakesBeforeTheScenesFunctionReturns) {
    Part<Scenes>().Register("garden", [](Scene& scene) {
        Part<Trace>().Lines.clear();
        scene.Add("first").Add<Tracer>()._name = "first";
        // The name is set after Copy returns and still appears in the created lines below, because
        // objects sleep until the scene's function is done.
        Copy(TemplateOf<Tracer>(BuildPair))._name = "placed";
        EXPECT_TRUE(Part<Trace>().Lines.empty());
    });
    std::string loaded;
    Part<Scenes>().Loaded().Subscribe([&](const std::string& name) { loaded = name; });
    const Handle<Scene> scene = Await(LoadScene("garden"));
    EXPECT_EQ(loaded, "garden");
    EXPECT_THAT(
        TakeLines(), ElementsAre("first created", "placed created with inner", "inner created with placed",
                         "first enabled", "placed enabled", "inner enabled"));
    EXPECT_EQ(FindNode("child")->Parent()->Name(), "pair");
    // Loading the scene again replaces the first one, so the old handle becomes empty.
    Await(LoadScene("garden"));
    EXPECT_FALSE(scene);
    EXPECT_THROW(Await(LoadScene("nowhere")), ArgumentError);
}

TEST_F(SceneTest, AFailingHandlerDoesNotMakeALoadedSceneFail) {
    Part<Scenes>().Register("garden", [](Scene&) {});
    // Subscribed first, so its exception would keep the name from the second handler if it were
    // not caught and logged for each handler.
    Part<Scenes>().Loaded().Subscribe([](const std::string&) { throw FormatError("handler"); });
    Part<Scenes>().Loaded().Subscribe([](const std::string& name) { Note(name); });
    EXPECT_TRUE(Await(LoadScene("garden")));
    EXPECT_THAT(TakeLines(), ElementsAre("garden"));
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre("Engine.FormatError: handler"));
}

namespace {

// Resumes twice within one turn: before the OnFrame callbacks, and again after drawing.
Task<> WaitInFrame() {
    co_await NextUpdate();
    Note("task");
    co_await EndOfFrame();
    Note("end of frame");
}

Routine NoteInRoutine() {
    co_await NextFrame();
    Note("routine");
}

}

TEST_F(SceneTest, AFrameCallsEverythingInTheOrderOfItsPhases) {
    auto& late = NewNode("late").Add<Tracer>();
    auto& early = NewNode("early").Add<EarlyTracer>();
    late._name = "late";
    early._name = "early";
    // Gets the starting of both objects out of the way, so that only their steps and frames remain
    // for the measured turn.
    Turn();
    TakeLines();
    late._isTurningFrames = early._isTurningFrames = true;

    // Subscribed the other way round: the phases alone make the order.
    const std::pair<Phase, std::string> phases[] = {{Phase::Drawing, "drawing"}, {Phase::Sound, "sound"},
        {Phase::Layout, "layout"}, {Phase::Cameras, "cameras"}, {Phase::Springs, "springs"},
        {Phase::Constraints, "constraints"}, {Phase::Animators, "animators"}, {Phase::Tweens, "tweens"},
        {Phase::Pointers, "pointers"}, {Phase::Input, "input"}, {Phase::Poses, "poses"},
        {Phase::Contacts, "contacts"}, {Phase::Bodies, "bodies"}, {Phase::Motors, "motors"},
        {Phase::Places, "places"}, {Phase::Early, "early work"}};
    for (const auto& [phase, name] : phases)
        Game.At(phase).Subscribe([name] { Note(name); });
    // A second handler of the same phase, called after the one subscribed above. It shows that
    // inside a physics step the frame duration is the step's 0.02 seconds, not the turn's 0.03.
    Game.At(Phase::Bodies).Subscribe([] { Note(fmt::format("{:.2f} seconds", Clock::FrameDuration())); });
    PostToMainThread([] {
        Note("posted");
        // Add wakes the component before the name is assigned, so the list has \" created\" and \"
        // enabled\" with an empty name, but \"new started\" later in the same turn.
        NewNode("new").Add<Tracer>()._name = "new";
    });
    // Runs at once up to its first wait and writes nothing before the turn.
    const Task<> task = WaitInFrame();
    late.StartRoutine(NoteInRoutine());
    TakeLines();
    auto& leaving = NewNode("leaving").Add<Tracer>();
    leaving._name = "leaving";
    // Destruction is put off until after the OnLate callbacks, so this object still starts in the
    // turn before it is disabled and destroyed.
    Destroy(leaving.Node());
    TakeLines();
    Turn(0.03);
    EXPECT_THAT(TakeLines(),
        ElementsAre("early work", "posted", " created", " enabled", "leaving started", "new started",
            "places", "early step", "late step", "motors", "bodies", "0.02 seconds", "contacts", "poses",
            "input", "pointers", "task", "early frame", "late frame", "routine", "tweens", "animators",
            "constraints", "springs", "early late", "late late", "leaving disabled", "leaving destroyed",
            "cameras", "layout", "sound", "drawing", "end of frame"));
}

namespace {

// Destroys its object in one of its callbacks.
class Quitter : public Component {
public:
    // Name of the callback in which to destroy the object, in the words that Try receives.
    std::string _when;

    void OnCreated() override { Try("created"); }

    void OnEnabled() override { Try("enabled"); }

    void OnStarted() override { Try("started"); }

    void OnPhysicsStep() override { Try("step"); }

    void OnFrame() override { Try("frame"); }

    void OnLate() override { Try("late"); }

    void OnDisabled() override { Try("disabled"); }

    void OnDestroyed() override { Try("destroyed"); }

private:
    void Try(const std::string& now) {
        // Noted before the destruction, because DestroyNow calls OnDisabled and OnDestroyed before
        // it returns, and these write their own lines.
        Note(now);
        if (now == _when)
            DestroyNow(Node());
    }
};

// Global because a builder is a plain function that gets nothing but the root.
std::string whenToQuit;

void BuildQuitter(SceneNode& root) {
    root.Add<Quitter>()._when = whenToQuit;
}

}

TEST_F(SceneTest, AnObjectMayDestroyItselfInAnyCallback) {
    const std::vector<std::string> all = {"created", "enabled", "started", "step", "frame", "late"};
    for (std::size_t i = 0; i < all.size(); ++i) {
        whenToQuit = all[i];
        Copy(TemplateOf<Quitter>(BuildQuitter)); // the template keeps the first choice, copies are built anew
        Turn(0.02);
        // A second turn shows that no callback comes after the destruction.
        Turn(0.02);
        std::vector<std::string> expected(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(i) + 1);
        // An object that quits in OnCreated was never enabled, so it is not disabled either. For i
        // = 2 the list is created, enabled, started, disabled, destroyed; for i = 0 it is created,
        // destroyed.
        if (i > 0)
            expected.push_back("disabled");
        expected.push_back("destroyed");
        EXPECT_EQ(TakeLines(), expected) << whenToQuit;
        EXPECT_FALSE(FindAny<Quitter>());
    }
}

TEST_F(SceneTest, AComponentThatDestroysItselfDoesNotStopTheNotificationOfOthers) {
    class Teller : public Tracer {
    public:
        void OnParentChanged() override {
            Note(_name);
            if (_name == "first")
                DestroyNow(*this);
        }
    };

    SceneNode& node = NewNode("node");
    for (const char* name : {"first", "second", "third"})
        node.Add<Teller>()._name = name;
    TakeLines();
    // The first component leaves the node's list while the list is being gone through; the two
    // behind it must be neither skipped nor called twice.
    node.NotifyComponents(&Component::OnParentChanged);
    EXPECT_THAT(TakeLines(), ElementsAre("first", "first disabled", "first destroyed", "second", "third"));
}

TEST_F(SceneTest, AnObjectSwitchedOffInItsCreatedCallbackNeverStarts) {
    class Shy : public Tracer {
    public:
        // Replaces the tracing callback, so no created line is written. The object is off before
        // it could be enabled, which leaves the record empty.
        void OnCreated() override { Node().SetActive(false); }
    };

    NewNode("shy").Add<Shy>();
    Turn();
    EXPECT_TRUE(TakeLines().empty());
}

TEST_F(SceneTest, AnObjectMovedAwayFromAParentThatIsBeingDestroyedSurvives) {
    SceneNode& parent = NewNode("parent");
    SceneNode& child = parent.AddChild("child");
    parent.Transform().SetPosition({1, 2, 3});
    Destroy(parent);
    // The parent is only marked for destruction until the turn, so the child can still leave. It
    // keeps its place in the world, which it had from the parent: (1, 2, 3).
    child.SetParent(nullptr);
    const Handle<SceneNode> survivor = child;
    Turn();
    ASSERT_TRUE(survivor);
    EXPECT_EQ(survivor->Transform().Position(), Vector3(1, 2, 3));
    EXPECT_FALSE(FindNode("parent"));
}

TEST_F(SceneTest, AnObjectThatIsTakenOutOfATemplateWakes) {
    // This is the template's own child and not a copy. Its friend is still the sleeping outer
    // component, as the created line shows.
    SceneNode& child = TemplateOf(BuildPair).Child(0);
    child.SetParent(nullptr);
    EXPECT_FALSE(child.IsAsleep());
    EXPECT_THAT(TakeLines(), ElementsAre("inner created with outer", "inner enabled"));
}

TEST_F(SceneTest, ComponentsAreFoundByClassBaseAndInterface) {
    // Has no tie to Component, so the search must go by what the object really is.
    struct IOpenable {
        virtual ~IOpenable() = default;
        virtual int Open() = 0;
    };

    class Door : public Tracer, public IOpenable {
    public:
        int Open() override { return 42; }
    };

    SceneNode& house = NewNode("house");
    SceneNode& room = house.AddChild("room");
    SceneNode& attic = room.AddChild("attic");
    Door& door = room.Add<Door>();
    attic.Add<Door>();
    attic.SetActive(false);
    EXPECT_EQ(room.Get<IOpenable>()->Open(), 42);
    EXPECT_EQ(room.Get<Tracer>(), Handle<Tracer>(door));
    // The search begins at the node itself and finds its component although the node is inactive.
    // The interface knows no node, hence the way through Component.
    EXPECT_EQ(attic.GetInParents<IOpenable>().As<Component>()->Node().Name(), "attic");
    // Only the door in the room counts by default; the one in the inactive attic needs the flag.
    EXPECT_EQ(house.GetAllInChildren<IOpenable>().size(), 1u);
    EXPECT_EQ(house.GetAllInChildren<IOpenable>(Inactive::Included).size(), 2u);
    EXPECT_EQ(house.FindPath("room/attic"), Handle<SceneNode>(attic));
    EXPECT_EQ(FindAll<Door>().size(), 1u);
    DestroyNow(door);
    EXPECT_FALSE(room.Get<IOpenable>());
}

namespace {

// The first step is noted inside StartRoutine, and with a count of 0 the routine ends there
// without waiting.
Routine Steps(int count) {
    for (int i = 0; i < count; ++i) {
        Note("step " + std::to_string(i));
        co_await NextFrame();
    }
}

// Waits for a routine of its own and then for one that was started separately, so the end of
// either must wake it.
Routine Outer(RoutineHandle other) {
    co_await Steps(2);
    Note("own part done");
    co_await other;
    Note("other done");
}

Routine StopItself(Handle<Tracer> owner) {
    co_await NextFrame();
    // Does not break off the running code: the routine goes on to its next wait and is not resumed
    // after that.
    owner->StopAllRoutines();
    Note("last words");
    co_await NextFrame();
    Note("never");
}

// Stops the routine from within its own condition. Neither answer of the condition may bring the
// routine back.
Routine StopInCondition(Handle<Tracer> owner, bool hasCome) {
    co_await WaitUntil([owner, hasCome] {
        owner->StopAllRoutines();
        Note("stopped " + std::to_string(hasCome));
        return hasCome;
    });
    Note("never");
}

Routine AwaitTask(Task<> task) {
    co_await task;
}

Routine Fail() {
    co_await NextFrame();
    throw FormatError("broken");
}

}

TEST_F(SceneTest, RoutinesAreSteppedStoppedAndReleased) {
    auto& runner = NewNode("runner").Add<Tracer>();
    TakeLines();
    EXPECT_FALSE(runner.StartRoutine(Steps(0)));
    const RoutineHandle endless = runner.StartRoutine(Steps(1000));
    const RoutineHandle outer = runner.StartRoutine(Outer(endless));
    // One line comes from the endless routine, the other from the inner Steps(2) of the outer one.
    EXPECT_THAT(TakeLines(), ElementsAre("step 0", "step 0"));
    Turn();
    // After the second turn Steps(2) has ended, and the outer routine waits for the endless one.
    Turn();
    TakeLines();
    // Wakes the waiting routine within the call, so \"other done\" appears without another turn,
    // and both handles are empty.
    endless.Stop();
    EXPECT_FALSE(endless);
    EXPECT_THAT(TakeLines(), ElementsAre("other done"));
    EXPECT_FALSE(outer);

    const RoutineHandle failing = runner.StartRoutine(Fail());
    // Still inside its own Steps(2) after one turn, so it is running when the node is switched off
    // below.
    const RoutineHandle waiting = runner.StartRoutine(Outer(failing));
    Turn();
    EXPECT_FALSE(failing);
    EXPECT_TRUE(failing.HasFailed());
    // A stopped routine has ended as well, but only one that threw counts as failed.
    EXPECT_FALSE(endless.HasFailed());
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre("Engine.FormatError: broken"));
    const TaskSource<> calledOff;
    runner.StartRoutine(AwaitTask(calledOff.Task()));
    calledOff.TrySetCancelled();
    // The count stays at 1, from the failure above: a cancelled task ends its routine without a
    // logged exception.
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 1u);
    // Switching the object off stops its routines, and a new one cannot be started on it.
    runner.Node().SetActive(false);
    EXPECT_FALSE(waiting);
    EXPECT_THROW(runner.StartRoutine(Steps(1)), InvalidOperationError);
}

TEST_F(SceneTest, ARoutineMayStopItself) {
    auto& runner = NewNode("runner").Add<Tracer>();
    Turn();
    TakeLines();
    runner.StartRoutine(StopItself(runner));
    Turn();
    // If the stopped routine were resumed after all, \"never\" would appear in this turn.
    Turn();
    EXPECT_THAT(TakeLines(), ElementsAre("last words"));
    for (const bool hasCome : {true, false}) {
        runner.StartRoutine(StopInCondition(runner, hasCome));
        Turn();
        Turn();
        // The bool becomes \"1\" or \"0\". A single line shows that the condition was not asked
        // again, even after answering false.
        EXPECT_THAT(TakeLines(), ElementsAre("stopped " + std::to_string(hasCome)));
    }
}

namespace {

struct Menu : DataAsset {
    Handle<Menu> _other;
    // Counts the calls of OnEnabled, so that waking an asset twice would show.
    int _enabled = 0;

    void OnEnabled() override { ++_enabled; }
};

void BuildLunch(Menu& menu);

void BuildDinner(Menu& menu) {
    // The two builders ask for each other's asset. A request for one that is still being built
    // must return that same object, or the calls would never end.
    menu._other = AssetOf(BuildLunch);
}

void BuildLunch(Menu& menu) {
    menu._other = AssetOf(BuildDinner);
}

struct Door : Component {
    Handle<Door> _otherSide;
};

void BuildOutside(SceneNode& root);

void BuildInside(SceneNode& root) {
    auto& door = root.Add<Door>();
    // The same circle with templates: building either one asks for the other before the first is
    // finished.
    door._otherSide = TemplateOf<Door>(BuildOutside);
}

void BuildOutside(SceneNode& root) {
    auto& door = root.Add<Door>();
    door._otherSide = TemplateOf<Door>(BuildInside);
}

int triesToCook = 0;

void BuildSupper(Menu&) {
    // Only the first attempt throws, so a second call of the builder shows as success.
    if (++triesToCook == 1)
        throw FormatError("burnt");
}

}

TEST_F(SceneTest, TemplatesMayReferToEachOther) {
    Door& inside = TemplateOf<Door>(BuildInside);
    // From inside to outside and back, the references must end at the very same component, not at
    // another build of it.
    EXPECT_EQ(&*inside._otherSide->_otherSide, &inside);
    // The other door lies outside the copied tree, so the copy keeps pointing to that template.
    // References within the tree lead to copies instead, as with the pair.
    EXPECT_EQ(Copy(inside)._otherSide, inside._otherSide);
}

TEST_F(SceneTest, AnAssetThatCouldNotBeBuiltIsBuiltAnew) {
    triesToCook = 0;
    EXPECT_THROW(AssetOf(BuildSupper), FormatError);
    // The failed attempt must leave no half-built asset behind, or this call would return it
    // without running the builder.
    EXPECT_EQ(AssetOf(BuildSupper)._enabled, 1);
}

TEST_F(SceneTest, DataAssetsAreSharedAndMayReferToEachOther) {
    Menu& lunch = AssetOf(BuildLunch);
    EXPECT_EQ(&*lunch._other->_other, &lunch);
    EXPECT_EQ(&AssetOf(BuildLunch), &lunch);
    EXPECT_EQ(lunch._enabled, 1);
}

TEST_F(SceneTest, AMirroredObjectStaysMirroredUnderAnotherParent) {
    SceneNode& sign = NewNode("sign");
    sign.Transform().SetLocalScale({-1, 1, 2});
    SceneNode& wall = NewNode("wall");
    wall.Transform().SetLocalScale({2, 1, 1});
    sign.SetParent(&wall);
    // The scale in the world stays the same: -1 divided by the wall's 2 gives -0.5, with the sign
    // kept.
    EXPECT_EQ(sign.Transform().LocalScale(), Vector3(-0.5f, 1, 2));
}

TEST_F(SceneTest, ChildrenMoveWithTheirParentsThroughAllChangesOfTheHierarchy) {
    class Special : public Engine::Transform {};

    SceneNode& cart = NewNode("cart");
    SceneNode& box = cart.AddChild("box");
    SceneNode& first = box.AddChild("first");
    SceneNode& second = box.AddChild("second");
    SceneNode& third = box.AddChild("third");
    const auto heights = [&] {
        return std::vector{first.Transform().Position().y, third.Transform().Position().y};
    };
    EXPECT_THAT(heights(), ElementsAre(0, 0));

    // Takes the middle child away, so that the links between the remaining two must still be right
    // for the next move.
    DestroyNow(second);
    cart.Transform().SetLocalPosition({0, 1, 0});
    EXPECT_THAT(heights(), ElementsAre(1, 1));
    // Adds a component derived from Transform to a node that already has children; they must go on
    // following the cart.
    box.Add<Special>();
    cart.Transform().SetLocalPosition({0, 2, 0});
    EXPECT_THAT(heights(), ElementsAre(2, 2));
    third.SetParent(nullptr);
    cart.Transform().SetLocalPosition({0, 3, 0});
    // The detached object stays at the height of 2 that it had in the world, while first follows
    // the cart to 3.
    EXPECT_THAT(heights(), ElementsAre(3, 2));
    // Keeps the local height of 2 and not the place in the world. With the cart at 3 and the box
    // at 1, first is at 4 and third at 4 + 2 = 6.
    third.SetParent(&first, OnReparent::KeepLocalPlace);
    box.Transform().SetLocalPosition({0, 1, 0});
    EXPECT_THAT(heights(), ElementsAre(4, 6));
}

TEST_F(SceneTest, MessagesByNameTakeTheQueueAndMissingObjectsAreIgnored) {
    class Receiver : public Component {
    public:
        void OnMessage(std::string_view method, const std::string& text) override {
            Note(std::string(method) + " " + text);
        }
    };

    NewNode("radio").Add<Receiver>();
    // Sent from another thread, which has ended before the record is read. The message is still
    // delivered only by the turn.
    std::thread([] {
        SendMessageTo("radio", "OnSuccess", "hello");
        SendMessageTo("nobody", "OnSuccess", "hello");
    }).join();
    EXPECT_TRUE(TakeLines().empty());
    Turn();
    EXPECT_THAT(TakeLines(), ElementsAre("OnSuccess hello"));
}

TEST_F(SceneTest, ShuttingDownDestroysEveryObjectThatHasWoken) {
    auto& kept = NewNode("kept").Add<Tracer>();
    kept._name = "kept";
    Part<Scenes>().Keep(kept.Node());
    auto& asleep = NewNode("asleep");
    // Switched off before the component is added, so the component never wakes and no destroyed
    // line is due for it.
    asleep.SetActive(false);
    asleep.Add<Tracer>()._name = "never woke";
    TakeLines();
    std::vector<std::string> lines;
    Game.Quitting().Subscribe([]() -> Task<> { return DelayTask(0.1); });
    // The empty deleter makes this a mere reference: the Trace still belongs to the engine.
    const auto trace = std::shared_ptr<Trace>(&Part<Trace>(), [](Trace*) {});
    Part<Scenes>().EndAll();
    lines = trace->Lines;
    EXPECT_THAT(lines, ElementsAre("kept disabled", "kept destroyed"));
    Game.ShutDown();
    // The shutdown has waited for the 0.1 seconds of the Quitting handler; the lower bound leaves
    // room for rounding.
    EXPECT_GT(Clock::Time(), 0.09);
}

namespace {

// Posts work when it is destroyed, which makes another one.
struct Sower : Component {
    // Counter shared by the whole chain of sowers. It belongs to the test and must outlive the
    // shutdown.
    int* _destroyed = nullptr;
    int _seeds = 0;

    void OnDestroyed() override {
        ++*_destroyed;
        // Copies the pointer and the number into the posted work, because this object is gone by
        // the time it runs.
        if (_seeds > 0)
            PostToMainThread([destroyed = _destroyed, seeds = _seeds - 1] { Sow(destroyed, seeds); });
    }

    static void Sow(int* destroyed, int seeds) {
        // A search during the shutdown must simply find nothing.
        EXPECT_FALSE(FindNode("nobody"));
        auto& sower = NewNode("sower").Add<Sower>();
        sower._destroyed = destroyed;
        sower._seeds = seeds;
    }
};

}

TEST_F(SceneTest, ObjectsMadeDuringTheShutdownAreDestroyedToo) {
    int destroyed = 0;
    // Makes sowers with 2, 1 and 0 seeds, one after the other. The last posts nothing, so three
    // are destroyed and the shutdown can end.
    Sower::Sow(&destroyed, 2);
    Game.ShutDown();
    EXPECT_EQ(destroyed, 3);
}

TEST_F(SceneTest, NothingStartsDuringTheShutdown) {
    struct Starter : Component {
        bool* _hasStarted = nullptr;

        void OnStarted() override { *_hasStarted = true; }
    };

    bool hasStarted = false;
    // Stretches the shutdown over some time, during which the pending start could otherwise
    // happen.
    Game.Quitting().Subscribe([]() -> Task<> { return DelayTask(0.1); });
    // No turn follows, so the component is awake but has not started when the shutdown begins.
    NewNode("late").Add<Starter>()._hasStarted = &hasStarted;
    Game.ShutDown();
    EXPECT_FALSE(hasStarted) << "what it needs may be gone";
}
