/*
 * Checks how the screen manager moves between screens: the order of animations and callbacks,
 * commands that arrive while it is busy, the history, preloading, and what remains after a
 * failure. Tests use Show when only the settled result matters, and SendTrigger or Manager.Show
 * directly when the moment of the call, its callbacks or its result matter. Results are read from
 * the current screen, the log and the shared trace, into which the slow provider also writes, so
 * that loads and animations can be ordered against each other. The last test examines the
 * arguments by themselves, without a transition.
 */
#include "ui/screenflow/ScreenManager.h"

#include "engine/scene/Scene.h"
#include "ui/screenflow/ScreenFlowTest.h"

using namespace Engine;
using namespace Quenlow::ScreenFlow;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A provider that takes three frames for each load and records when a load begins and ends.
class SlowProvider final : public AssetProvider::AssetProvider {
protected:
    Ref<Object> LoadObject(const std::any&) override { return nullptr; }

    // The argument has to hold a std::string, or the cast throws. The end is recorded before
    // onComplete runs, so that "A)" stands in front of whatever the finished load sets off.
    Routine LoadObjectAsync(std::any arg, std::function<void(const Ref<Object>&)> onComplete) override {
        const auto name = std::any_cast<std::string>(arg);
        ElementScript::Get().Record("(" + name);
        for (int i = 0; i < 3; ++i)
            co_await NextFrame();
        ElementScript::Get().Record(name + ")");
        onComplete(Part<ContentStore>().LoadResourceNow<Object>(name));
    }

    // Leaves no mark in the trace, which therefore shows loads only.
    void UnloadObject(Ref<Object>) override {}
};

class ScreenManagerTest : public ScreenFlowTest {
protected:
    // Converts to std::string first, because arguments are read back as the type they were stored
    // with and TestElement looks for a std::string.
    static ScreenArguments Text(const char* text) { return std::string(text); }
};

}

TEST_F(ScreenManagerTest, TheAnimationsOfBothScreensDecideTheOrder) {
    struct Case {
        AnimationType Old;
        AnimationType New;
        const char* Order;
    };

    // The old screen decides whether the animations overlap: only with Intersection does B begin
    // before A has ended, whatever B uses. The type of the new screen then moves the callback.
    // With Wait, hide:A comes after both have ended; with Intersection it follows .A directly.
    const Case cases[] = {
        {AnimationType::Wait, AnimationType::NoAnimation, "<A .A hide:A B> B. show:B changed:B"},
        {AnimationType::NoAnimation, AnimationType::Intersection, "<A .A hide:A B> B. show:B changed:B"},
        {AnimationType::Intersection, AnimationType::Wait, "<A B> .A B. hide:A show:B changed:B"},
        {AnimationType::Intersection, AnimationType::Intersection, "<A B> .A hide:A B. show:B changed:B"},
    };
    for (const Case& one : cases) {
        Show(A);
        A->AnimationType = one.Old;
        B->AnimationType = one.New;
        TakeTrace();
        Manager.SendTrigger(B, {}, WhenBusy::Drop, CallbackRecorder("show"), CallbackRecorder("hide"));
        Settle();
        EXPECT_EQ(TakeTrace(), one.Order);
        EXPECT_EQ(Root.Node().ChildCount(), 1) << "The old screen has gone.";
    }
}

TEST_F(ScreenManagerTest, CommandsDuringATransitionAreDroppedOrQueued) {
    Turn();
    Manager.SendTrigger(A);
    EXPECT_TRUE(Manager.IsTransiting());
    // Dropped together with its callback, which is why the trace has no "never". The two queued
    // commands run in the order they were given, and C is found by its name.
    Manager.SendTrigger(B, {}, WhenBusy::Drop, CallbackRecorder("never"));
    Manager.SendTrigger("C", {}, WhenBusy::Enqueue);
    Manager.SendTrigger(B, {}, WhenBusy::Enqueue);
    Settle();
    EXPECT_EQ(TakeTrace(), "A> A. changed:A <A .A C> C. changed:C <C .C B> B. changed:B");

    // Elements without animations are shown within the call. The manager is still busy during their
    // callbacks.
    ElementScript::Get().Frames = 0;
    // The trigger for B is dropped, as that is the default while the manager is busy, and only C
    // is queued. The trace is read without Settle, so the queued transition must also finish
    // within this call.
    Manager.SendTrigger(A, {}, WhenBusy::Drop, [this](const Handle<ScreenBase>&) {
        Manager.SendTrigger(B);
        Manager.SendTrigger(C, {}, WhenBusy::Enqueue);
    });
    EXPECT_EQ(TakeTrace(), "<B .B A> A. changed:A <A .A C> C. changed:C");

    // An unknown name and an empty handle start no transition, and the callback is not run either.
    Manager.SendTrigger("nobody");
    Manager.SendTrigger(Trigger(), {}, WhenBusy::Drop, CallbackRecorder("show"));
    EXPECT_FALSE(Manager.IsTransiting());
    EXPECT_EQ(TakeTrace(), "");
}

TEST_F(ScreenManagerTest, MovesBackThroughTheHistory) {
    Show(A, Text("first"));
    Show(B, Text("second"));
    Show(C, Text("third"));
    // Each entry of the history keeps its arguments, so B gets "second" again. Arguments given to
    // MoveBack take precedence, but for this one time only.
    Manager.MoveBack();
    Settle();
    EXPECT_EQ(Manager.CurrentScreenConfig(), B);
    EXPECT_EQ(Element(Manager.CurrentScreenInstance())._text, "second");

    Manager.MoveBack(Text("now"));
    Settle();
    EXPECT_EQ(Element(Manager.CurrentScreenInstance())._text, "now");
    TakeTrace();
    Manager.MoveBack({}, WhenBusy::Drop, CallbackRecorder("show"), CallbackRecorder("hide"));
    Settle();
    EXPECT_EQ(TakeTrace(), "") << "There is nothing before the first screen.";

    // The arguments given to MoveBack were not stored.
    Show(B);
    // A was last shown with "now", yet its entry still holds "first".
    Manager.MoveBack();
    Settle();
    EXPECT_EQ(Element(Manager.CurrentScreenInstance())._text, "first");
}

TEST_F(ScreenManagerTest, MovesBackOnlyWhereBothScreensAllowIt) {
    Show(A);
    Show(B);
    // Takes away one permission at a time and restores it, which shows that either one alone is
    // enough to prevent the move from B to A.
    for (bool* permission : {&A->CanMoveBackToHere, &B->CanMoveBackFromHere}) {
        *permission = false;
        Manager.MoveBack({}, WhenBusy::Drop, CallbackRecorder("show"));
        Settle();
        EXPECT_EQ(Manager.CurrentScreenConfig(), B);
        *permission = true;
    }
}

TEST_F(ScreenManagerTest, MovingBackPassesOverScreensThatCannotBeReturnedTo) {
    B->CanMoveBackToHere = false;
    // Makes every Show of B an entry of its own. The history becomes A, B, B, C, so moving back
    // has to pass over two entries.
    B->SameScreenTransitionMode = ScreenConfig::HistoryMode::Stack;
    Show(A, Text("first"));
    Show(B);
    Show(B);
    Show(C);
    Manager.MoveBack();
    Settle();
    EXPECT_EQ(Manager.CurrentScreenConfig(), A);
    EXPECT_EQ(Element(Manager.CurrentScreenInstance())._text, "first");
    TakeTrace();
    // Allowing B again brings nothing back. The entries passed over were removed, so A is the
    // first one and there is nowhere to go.
    B->CanMoveBackToHere = true;
    Manager.MoveBack();
    Settle();
    EXPECT_EQ(TakeTrace(), "") << "The screens between are no longer in the history.";
}

TEST_F(ScreenManagerTest, ShowingAScreenAgainReplacesItInTheHistoryOrAddsToIt) {
    Show(A, Text("1"));
    Show(B, Text("2"));
    const Handle<ScreenBase> first = Manager.CurrentScreenInstance();
    Show(B, Text("3"));
    // The old instance is destroyed although old and new share a configuration, and the asset
    // stays loaded for the new one.
    EXPECT_FALSE(first);
    EXPECT_TRUE(B->AssetLoadable->IsLoaded());

    // Until here the history was A "1", B "3", with "3" in the place of "2". Now "4" is added
    // behind "3", so moving back gives "3" first and then A, and the asset of B is released only
    // after that.
    B->SameScreenTransitionMode = ScreenConfig::HistoryMode::Stack;
    Show(B, Text("4"));
    Manager.MoveBack();
    Settle();
    EXPECT_EQ(Element(Manager.CurrentScreenInstance())._text, "3");
    Manager.MoveBack();
    Settle();
    EXPECT_EQ(Manager.CurrentScreenConfig(), A);
    EXPECT_FALSE(B->AssetLoadable->IsLoaded());
}

TEST_F(ScreenManagerTest, StartsWithItsStartScreenAndPreloads) {
    // The start screen, the preload marks and the twin have to be in place before Settle, as the
    // manager reads them when it starts.
    Manager.StartScreen = C;
    for (auto* config : {&A, &B, &C})
        (*config)->AssetLoadable->_preload = true;
    Q->AssetLoadable->_preload = true;
    // A screen with the name of the popup P: names must be unique across both kinds. The clash is
    // reported but stops neither the start screen nor the preloading.
    const auto twin = Make<ResourcesScreenConfig>();
    twin->SetName("P");
    Config->Screens.push_back(twin);
    Settle();
    EXPECT_EQ(TakeTrace(), "C> C. changed:C");
    EXPECT_TRUE(A->AssetLoadable->IsLoaded() && B->AssetLoadable->IsLoaded());
    EXPECT_TRUE(Q->AssetLoadable->IsLoaded());
    EXPECT_FALSE(P->AssetLoadable->IsLoaded());
    EXPECT_THAT(Logged(LogLevel::Error),
        ElementsAre("[ScreenFlow:Start()] -> UI Entity P already exists in ScreenFlow"));
}

TEST_F(ScreenManagerTest, ATransitionAndThePreloaderShareTheirLoads) {
    const auto provider = Make<SlowProvider>();
    for (auto* config : {&A, &B, &C}) {
        (*config)->AssetLoadable->_preload = true;
        (*config)->AssetLoadable->_loadingStrategy = provider;
    }
    // Animations now take no frames, so the only waiting left in the trace is that of the loads.
    ElementScript::Get().Frames = 0;
    Turn();
    // The manager waits for a screen that is being preloaded, and at once loads one that the preloader has
    // not reached.
    Manager.SendTrigger(A);
    Manager.SendTrigger(C, {}, WhenBusy::Enqueue);
    EXPECT_TRUE(Manager.IsPreloading());
    Settle();
    // Each load appears once. A is already being preloaded when it is triggered, so the transition
    // waits for that load. C is queued behind A and begins to load while the preloader is still
    // busy with B, and the preloader does not load it again.
    EXPECT_EQ(TakeTrace(), "(A A) (B A> A. changed:A (C B) C) <A .A C> C. changed:C");
}

TEST_F(ScreenManagerTest, WithoutAConfigurationCommandsAreIgnored) {
    Manager.Config = nullptr;
    Turn();
    // Adds no error of its own; the only one in the log comes from the start.
    Manager.SendTrigger(A);
    EXPECT_FALSE(Manager.IsTransiting());
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre("[ScreenFlow:Start] -> Config is null"));
}

TEST_F(ScreenManagerTest, ElementsOfTheSceneAreActivatedAndDeactivated) {
    auto& screen = AddWidget<TestScreen>(Root, "A");
    screen.Node().SetActive(false);
    Manager.ScreensInScene = {{A, screen}};
    // Leaves ScreensInScene as the only place where A is listed. B is in neither list and is still
    // shown, because the trigger passes its configuration.
    Config->Screens.clear();
    Turn();
    Show(A);
    EXPECT_EQ(Manager.CurrentScreenInstance().Get(), &screen);
    EXPECT_TRUE(screen.IsOn());
    Show(B);
    EXPECT_FALSE(screen.IsOn());

    // A screen that replaces itself stays active.
    for (const auto animation : {AnimationType::Intersection, AnimationType::Wait}) {
        A->AnimationType = animation;
        Show(A);
        // Both sides of this transition are the same node, so switching off the old screen after
        // showing the new one would leave nothing visible.
        Show(A);
        EXPECT_TRUE(screen.IsOn());
    }
}

TEST_F(ScreenManagerTest, AScreenThatCannotBeLoadedLeavesEverythingAsItIs) {
    Show(A);
    Show(P);
    const Handle<ScreenBase> current = Manager.CurrentScreenInstance();
    TakeTrace();

    B->AssetLoadable->_assetReference = "";
    const auto noPath = Manager.Show(B);
    Settle();
    // This resource loads but builds a node without components, so the failure comes from the
    // search for a ScreenBase. It is reported with the same message as the failed load before it.
    Part<ContentStore>().Register("nothing", +[](SceneNode&) {});
    B->AssetLoadable->_assetReference = "nothing";
    const auto wrongKind = Manager.Show(B, {}, WhenBusy::Enqueue);
    // Waits behind a command that is going to fail, and must run nevertheless.
    const auto next = Manager.Show(Q, {}, WhenBusy::Enqueue);
    Settle();

    EXPECT_FALSE(noPath.Get());
    EXPECT_FALSE(wrongKind.Get());
    EXPECT_TRUE(next.Get());
    EXPECT_EQ(Manager.CurrentScreenInstance(), current);
    // Only the change from P to Q appears. Neither failed attempt made A or P play an animation.
    EXPECT_EQ(TakeTrace(), "<P .P Q> Q. changed:Q");
    const std::string message =
        "[ScreenFlow:ScreenTransitTo()] -> B doesn't have any component that inherits from ScreenBase class";
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre(message, message));

    B->AssetLoadable->_loadingStrategy = nullptr;
    Show(B);
    EXPECT_THAT(Logged(LogLevel::Error), Contains("[AssetLoaderConfig:Load] -> LoadingStrategy is null"));
    EXPECT_FALSE(Manager.IsTransiting());
}

TEST_F(ScreenManagerTest, AnimationsAndCallbacksThatFailDoNotStopTheFlow) {
    auto& script = ElementScript::Get();
    script.FailingHides = {"A"};
    script.FailingShows = {"B"};
    Show(A);
    const auto fail = [](const Handle<ScreenBase>&) { throw FormatError("A careless callback."); };
    Manager.SendTrigger(B, {}, WhenBusy::Drop, fail, fail);
    Manager.SendTrigger(C, {}, WhenBusy::Enqueue);
    Settle();
    // A's Hide and B's Show throw after their frames, so .A and B. are missing. The transition is
    // completed all the same, and the queued C follows.
    EXPECT_EQ(TakeTrace(), "A> A. changed:A <A B> changed:B <B .B C> C. changed:C");
    // One from A's Hide, one from B's Show and two from the callbacks.
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 4);
    Manager.MoveBack();
    Settle();
    EXPECT_EQ(Manager.CurrentScreenConfig(), B) << "It became the current screen although its Show failed.";
}

TEST_F(ScreenManagerTest, ShowReturnsNothingIfTheScreenDoesNotAppear) {
    Turn();
    const auto shown = Manager.Show(A);
    // A dropped command gives its empty result at once and does not wait for the transition of A
    // to end.
    EXPECT_FALSE(Manager.Show(B).Get()) << "The manager is busy.";
    EXPECT_EQ(Await(shown), Manager.CurrentScreenInstance());

    A->AllowPopups = false;
    Settle();
    // A is the current screen and now refuses popups, so this result can be read without waiting
    // too.
    EXPECT_FALSE(Manager.Show(P).Get());
    const auto interrupted = Manager.Show(B);
    const auto waiting = Manager.Show(C, {}, WhenBusy::Enqueue);
    EXPECT_FALSE(interrupted.IsCompleted());
    // Removes the manager in the middle of a transition. Both the running command and the queued
    // one must still complete with nothing, or code that awaits them would wait forever.
    Destroy(Root.Node());
    Turn();
    EXPECT_FALSE(interrupted.Get());
    EXPECT_FALSE(waiting.Get());
}

TEST_F(ScreenManagerTest, ArgumentsCanOnlyBeReadAsTheirOwnType) {
    struct Record {
        int Number;
    };

    const ScreenArguments record = Record{7};
    EXPECT_EQ(record.As<Record>().Number, 7);
    EXPECT_THROW(record.As<int>(), CastError);
    // TryAs gives null for a wrong type where As throws.
    EXPECT_FALSE(record.TryAs<ScreenBase>());

    auto& popup = AddWidget<TestPopup>(Root, "P");
    // Objects are more flexible than plain values: they can also be read as a base class, but not
    // as an unrelated class such as TestScreen.
    const ScreenArguments object = Handle(popup);
    EXPECT_EQ(&object.As<ScreenBase>(), &popup);
    EXPECT_EQ(&object.As<TestPopup>(), &popup);
    EXPECT_THROW(object.As<TestScreen>(), CastError);

    EXPECT_TRUE(object);
    EXPECT_FALSE(ScreenArguments());
    // Holding an empty reference counts as holding nothing.
    EXPECT_FALSE(ScreenArguments(Ref<TestPopup>()));
    EXPECT_THROW(ScreenArguments().As<Record>(), CastError);
}
