/*
 * Checks how popups stack on a screen, cover and restore one another, close, receive their
 * canvases and respond to the back key. The fixture shows the screen A with stacking allowed and
 * empties the trace, so a test starts with a popup stack of zero and no old events. Tests then
 * change a configuration, bring the manager to rest with Show or Close, and compare the trace, the
 * stack count or the current popup. The trace is shared by all elements and callbacks, so it has
 * to be taken just before the step under test wherever earlier events would mix in.
 */
#include "engine/scene/Scene.h"
#include "ui/input/BaseInputActions.h"
#include "ui/screenflow/LegacyInputSystemEscapeKeyBehaviour.h"
#include "ui/screenflow/NewInputSystemEscapeKeyBehaviour.h"
#include "ui/screenflow/ScreenFlowTest.h"

using namespace Engine;
using namespace Quenlow::ScreenFlow;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The screen A is shown, and popups stack on it.
class PopupsTest : public ScreenFlowTest {
protected:
    PopupsTest() {
        A->AllowStackablePopups = true;
        Show(A);
        TakeTrace();
    }

    // Closes one popup, not necessarily the one in front, and waits for the manager to come to
    // rest. In the trace, hide: names the closed popup and show: the one that returns to the
    // front, or none if no popup does.
    void Close(const Handle<PopupBase>& popup) {
        Manager.ClosePopup(popup, {}, WhenBusy::Drop, CallbackRecorder("show"), CallbackRecorder("hide"));
        Settle();
    }

    std::string NameOfCanvas() const { return Manager.CurrentPopupInstance()->NearestCanvas()->Name(); }

    // The canvas goes on the same node as the popup, so the popup brings its own and needs none
    // around it.
    static void BuildWithCanvas(SceneNode& root) {
        BuildElement<TestPopup, 'R'>(root);
        root.Add<Canvas>().SetSortOrder(40);
    }
};

}

TEST_F(PopupsTest, ThePopupBehindStaysIsHiddenOrIsDestroyed) {
    struct Case {
        PopupGoingBackgroundBehaviour Fate;
        AnimationType Animation;
        const char* Opened;
        const char* Closed;
        int Count;
    };

    using enum PopupGoingBackgroundBehaviour;
    // Opened is the trace while Q covers P, Closed the trace while Q closes again, and Count the
    // stack while Q is open. With DontHide, P gets only P- and needs no second Show. JustHide adds
    // <P .P and later P> P. to bring it back. HideAndDestroy leaves Q alone on the stack, so the
    // count is 1 and closing Q ends with show:none. In the Intersection row P's Hide and Q's Show
    // overlap, hence <P Q> before .P Q.
    const Case cases[] = {
        {DontHide, AnimationType::Wait, "P- Q> Q. show:Q changed:Q", "<Q .Q hide:Q show:P", 2},
        {JustHide, AnimationType::Wait, "P- <P .P hide:P Q> Q. show:Q changed:Q", "<Q .Q hide:Q P> P. show:P",
            2},
        {HideAndDestroy, AnimationType::Wait, "P- <P .P hide:P Q> Q. show:Q changed:Q",
            "<Q .Q hide:Q show:none", 1},
        {JustHide, AnimationType::Intersection, "P- <P Q> .P Q. hide:P show:Q changed:Q",
            "<Q .Q hide:Q P> P. show:P", 2},
    };
    for (const Case& one : cases) {
        P->GoingBackgroundBehaviour = one.Fate;
        P->AnimationType = one.Animation;
        Show(P);
        TakeTrace();
        Manager.SendTrigger(Q, {}, WhenBusy::Drop, CallbackRecorder("show"), CallbackRecorder("hide"));
        Settle();
        EXPECT_EQ(TakeTrace(), one.Opened);
        EXPECT_EQ(Manager.PopupStackCount(), one.Count);
        Close(Manager.CurrentPopupInstance());
        EXPECT_EQ(TakeTrace(), one.Closed);
        // Closes P where the row kept it, so that the next row starts with an empty stack. After
        // HideAndDestroy there is no popup left, and the call must cope with that.
        Manager.CloseForegroundPopup();
        Settle();
    }
}

TEST_F(PopupsTest, WithoutStackingANewPopupReplacesTheOldOne) {
    A->AllowStackablePopups = false;
    // With stacking this would keep P open behind the next popup. Without stacking it must not
    // save P from being replaced.
    P->GoingBackgroundBehaviour = PopupGoingBackgroundBehaviour::DontHide;
    for (const auto animation : {AnimationType::Wait, AnimationType::Intersection}) {
        P->AnimationType = animation;
        Show(P);
        const Handle<PopupBase> first = Manager.CurrentPopupInstance();
        Show(P);
        // The old instance is gone, but the asset stays loaded because the new popup comes from
        // the same configuration. It is released only when Q replaces the last P.
        EXPECT_FALSE(first);
        EXPECT_TRUE(P->AssetLoadable->IsLoaded());
        Show(Q);
        EXPECT_EQ(Manager.PopupStackCount(), 1);
        EXPECT_EQ(Manager.CurrentPopupConfig(), Q);
        EXPECT_FALSE(P->AssetLoadable->IsLoaded());
    }
}

TEST_F(PopupsTest, EachPopupHasItsOwnCanvasInFrontOfTheOthers) {
    // Popups are numbered upwards from the canvas of the screens: 3 gives 4 for the first popup
    // and 5 for the one above it.
    Root.SetSortOrder(3);
    Root.Get<CanvasScaler>()->SetMatch(0.5f);
    Show(P);
    const Handle<PopupBase> first = Manager.CurrentPopupInstance();
    EXPECT_EQ(NameOfCanvas(), "[Canvas] - Popup #4");
    // Popups must scale like the screens below them. One wide and one tall size are compared, as a
    // different match value could agree with the root for a single size.
    for (const Vector2& screen : {Vector2(1920, 300), Vector2(300, 1080)})
        EXPECT_EQ(first->NearestCanvas()->Get<CanvasScaler>()->FactorFor(screen),
            Root.Get<CanvasScaler>()->FactorFor(screen));
    Show(Q);
    // Refers to the canvas and not to the popup, because the canvas outlives Q: it is switched off
    // when Q closes and then serves R.
    Canvas& second = *Manager.CurrentPopupInstance()->NearestCanvas();
    EXPECT_EQ(NameOfCanvas(), "[Canvas] - Popup #5");

    Close(Manager.CurrentPopupInstance());
    EXPECT_FALSE(second.IsOn());
    Show(R);
    EXPECT_EQ(Manager.CurrentPopupInstance()->NearestCanvas(), &second);
    // Only R may be under the reused canvas, so the node of Q must have been removed from it.
    EXPECT_EQ(second.Node().ChildCount(), 1);
}

TEST_F(PopupsTest, ACanvasFromTheTemplateIsKeptAndRaised) {
    Part<ContentStore>().Register("R", BuildWithCanvas);
    Show(P);
    Show(R);
    EXPECT_EQ(NameOfCanvas(), "[Canvas] - Popup #2");
    Canvas& own = *Manager.CurrentPopupInstance()->NearestCanvas();
    // Popup and canvas share one node, which shows that the template's canvas was used and no
    // other was put in between.
    EXPECT_EQ(&own.Node(), &Manager.CurrentPopupInstance()->Node());

    // A popup also appears in front of one that has its own canvas.
    own.SetSortOrder(40);
    // Q goes one above the 40 that was just set, to 41, and the R after it one above Q, to 42.
    Show(Q);
    EXPECT_EQ(NameOfCanvas(), "[Canvas] - Popup #41");
    Show(R);
    EXPECT_EQ(NameOfCanvas(), "[Canvas] - Popup #42");
    Manager.CurrentPopupInstance()->NearestCanvas()->SetSortOrder(10);
    Show(R);
    EXPECT_EQ(NameOfCanvas(), "[Canvas] - Popup #40") << "It is higher already.";
}

TEST_F(PopupsTest, APopupBehindOthersClosesWithoutAnimation) {
    Show(P);
    const Handle<PopupBase> first = Manager.CurrentPopupInstance();
    Show(Q);
    Show(P);
    TakeTrace();
    // This P lies behind two others. Its callback runs, but the trace has no <P because its Hide
    // is skipped, and show:none because the popup in front does not change.
    Close(first);
    EXPECT_EQ(TakeTrace(), "hide:P show:none");
    EXPECT_FALSE(first);
    EXPECT_EQ(Manager.PopupStackCount(), 2);
    EXPECT_TRUE(P->AssetLoadable->IsLoaded()) << "Another one is open.";

    // The handle is empty by now, and neither callback may run for it.
    Close(first);
    EXPECT_EQ(TakeTrace(), "") << "It is no longer there.";
    Close(Manager.CurrentPopupInstance());
    EXPECT_FALSE(P->AssetLoadable->IsLoaded());
    EXPECT_EQ(Manager.CurrentPopupConfig(), Q);
}

TEST_F(PopupsTest, TheScreenDecidesWhatHappensToItsPopupsWhenItIsLeft) {
    struct Case {
        PopupsBehaviourOnScreenTransition Behaviour;
        const char* Order;
        int Left;
    };

    using enum PopupsBehaviourOnScreenTransition;
    // Order is the trace of going from A to B with P and Q open, and Left the number of popups
    // open afterwards. PreserveAllOnHide passes both on to B. HideFirstThenTransit plays the Hide
    // of Q, which brings back P because P is only hidden, and P then goes without a Hide of its
    // own. DestroyAllThenTransit removes both without any popup event.
    const Case cases[] = {
        {PreserveAllOnHide, "<A .A B> B. changed:B", 2},
        {HideFirstThenTransit, "<Q .Q P> P. <A .A B> B. changed:B", 0},
        {DestroyAllThenTransit, "<A .A B> B. changed:B", 0},
    };
    P->GoingBackgroundBehaviour = PopupGoingBackgroundBehaviour::JustHide;
    for (const Case& one : cases) {
        Show(A);
        A->PopupBehaviourOnScreenTransition = one.Behaviour;
        // The popups of an earlier row can still be open, as PreserveAllOnHide keeps them, so the
        // stack is emptied before it is built again.
        while (Manager.PopupStackCount() > 0)
            Close(Manager.CurrentPopupInstance());
        Show(P);
        Show(Q);
        EXPECT_EQ(Manager.CurrentPopupInstance()->ParentScreen(), Manager.CurrentScreenInstance());
        TakeTrace();
        Show(B);
        EXPECT_EQ(TakeTrace(), one.Order);
        // Stops the test if the count is wrong, because the next check reads the current popup
        // through its handle.
        ASSERT_EQ(Manager.PopupStackCount(), one.Left);
        if (one.Left > 0)
            EXPECT_EQ(Manager.CurrentPopupInstance()->ParentScreen(), Manager.CurrentScreenInstance());
    }
}

TEST_F(PopupsTest, WhenAPopupFailsToShowTheOneBehindIsShownAgain) {
    for (const auto animation : {AnimationType::Wait, AnimationType::Intersection}) {
        P->GoingBackgroundBehaviour = PopupGoingBackgroundBehaviour::JustHide;
        P->AnimationType = animation;
        Q->AnimationType = animation;
        // Replaces the whole set, which also lets P appear again in the second pass after it was
        // made to fail at the end of the first.
        ElementScript::Get().FailingShows = {"Q"};
        Show(P);
        TakeTrace();
        const auto shown = Manager.Show(Q);
        Settle();
        EXPECT_FALSE(shown.Get());
        // Only the end is compared, since the events before it depend on the animation.
        EXPECT_THAT(TakeTrace(), testing::EndsWith("P> P."));
        EXPECT_EQ(Manager.CurrentPopupConfig(), P);
        EXPECT_FALSE(Q->AssetLoadable->IsLoaded());

        // A popup that fails to reappear is closed as well.
        ElementScript::Get().FailingShows = {"P"};
        // R covers P, so closing R makes P show itself once more. That Show throws after P> and
        // before P., and the callback therefore receives none.
        Show(R);
        Close(Manager.CurrentPopupInstance());
        EXPECT_EQ(Manager.PopupStackCount(), 0);
        EXPECT_THAT(TakeTrace(), testing::EndsWith("P> show:none"));
    }
}

TEST_F(PopupsTest, APopupWithoutItsComponentDoesNotAffectTheOthers) {
    Show(P);
    TakeTrace();
    // The resource A exists but builds a TestScreen, so the load succeeds and only the search for
    // a PopupBase fails.
    Q->AssetLoadable->_assetReference = "A";
    Show(Q);
    // There is not even a P-, so the component has to be checked before the popup in front is
    // touched.
    EXPECT_EQ(TakeTrace(), "");
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre("[ScreenFlow:PopupTransitTo()] -> Q doesn't have any "
                                                     "component that inherits from PopupBase class"));
    EXPECT_EQ(Manager.CurrentPopupConfig(), P);
}

TEST_F(PopupsTest, APopupCanOnlyCloseItselfOnceItIsShown) {
    Manager.SendTrigger(P);
    // One turn creates the popup, while its Show still waits for its two frames. The first
    // ClosePopup therefore comes too early and is ignored; the second, after Settle, works.
    Turn();
    const Handle<TestPopup> popup = FindAny<TestPopup>();
    popup->ClosePopup();
    Settle();
    EXPECT_EQ(Manager.PopupStackCount(), 1);
    popup->ClosePopup();
    Settle();
    EXPECT_FALSE(popup);
}

TEST_F(PopupsTest, PopupsOfTheSceneAreActivatedAndDeactivated) {
    // This popup already exists in the scene, so it is switched on and off where other popups are
    // created and destroyed.
    auto& popup = AddWidget<TestPopup>(Root, "R");
    popup.Node().SetActive(false);
    R->AssetLoadable->SetAsSceneAsset(popup);
    A->AllowStackablePopups = false;
    for (const auto animation : {AnimationType::Intersection, AnimationType::Wait}) {
        R->AnimationType = animation;
        Show(R);
        // The old and the new popup are the same node here. Ending the old one must not switch off
        // the new one, whichever order the animation gives.
        Show(R);
        EXPECT_TRUE(popup.IsOn()) << "It replaces itself.";
        EXPECT_EQ(Manager.PopupStackCount(), 1);
        Close(popup);
        EXPECT_FALSE(popup.IsOn());
    }
    // R lies directly on the canvas of the screens. Raising or renaming that canvas for the popup
    // would also affect the screens, so it must stay untouched.
    A->AllowStackablePopups = true;
    Show(P);
    Show(R);
    EXPECT_EQ(Root.SortOrder(), 0) << "The screens' canvas stays where it is.";
    EXPECT_EQ(Root.Name(), "Screens");
    Show(Q);
    EXPECT_EQ(NameOfCanvas(), "[Canvas] - Popup #2") << "Its canvas is in front of all others.";

    // Unload leaves an element of the scene in place; it is let go only when the reference is set
    // to null.
    R->AssetLoadable->Unload();
    EXPECT_TRUE(R->AssetLoadable->IsLoaded());
    R->AssetLoadable->SetAsSceneAsset(nullptr);
    EXPECT_FALSE(R->AssetLoadable->IsLoaded() || R->AssetLoadable->IsInScene());
}

TEST_F(PopupsTest, WhileThePlayerTypesTheBackKeyOnlyEndsTheTyping) {
    Root.Node().Add<LegacyInputSystemEscapeKeyBehaviour>();
    Show(P);
    // Lets the back key close this popup, so a key press that is not used up by the text field
    // would show in the stack count.
    Manager.CurrentPopupInstance()->BackKeyBehaviourOverride = BackKeyBehaviourOverride::CloseFirstPopup;
    TextField& field = MakeTextField(Manager.CurrentPopupInstance()->Node(), "Name", "");
    field.Focus();
    Type("Mira");
    // Escape takes the focus and discards the typed text, while the popup stays open.
    Type({"escape"});
    Settle();
    EXPECT_FALSE(field.IsFocused());
    EXPECT_EQ(field.Text(), "");
    field.Focus();
    // Going through the manager without a key press has to end the typing in the same way.
    Manager.ProcessBackKey();
    Settle();
    EXPECT_FALSE(field.IsFocused());
    ASSERT_EQ(Manager.PopupStackCount(), 1);
    // No field has the focus any more, so the key now reaches the popup.
    Type({"escape"});
    Settle();
    EXPECT_EQ(Manager.PopupStackCount(), 0);
}

TEST_F(PopupsTest, TheEscapeKeyGoesBack) {
    using Override = BackKeyBehaviourOverride;
    Root.Node().Add<LegacyInputSystemEscapeKeyBehaviour>();

    struct Case {
        Override Popup;
        Override Screen;
        BackKeyBehaviour Configured;
        bool ClosesPopup;
        bool LeavesScreen;
        // Whether the key leaves the screen when there is no popup.
        bool LeavesBareScreen;
    };

    // The popup's override decides first. Inherit passes the decision to the screen's override,
    // and Inherit there to the configured behaviour. In the second row the popup moves the screen
    // back although the screen says NotAllowed; without the popup the screen's own answer holds
    // and nothing happens. CloseFirstPopup moves back when there is no popup to close, as the
    // fourth row shows.
    const Case cases[] = {
        {Override::CloseFirstPopup, Override::NotAllowed, BackKeyBehaviour::ScreenMoveBack, true, false,
            false},
        {Override::ScreenMoveBack, Override::NotAllowed, BackKeyBehaviour::NotAllowed, false, true, false},
        {Override::NotAllowed, Override::Inherit, BackKeyBehaviour::ScreenMoveBack, false, false, true},
        {Override::Inherit, Override::CloseFirstPopup, BackKeyBehaviour::NotAllowed, true, false, true},
        {Override::Inherit, Override::ScreenMoveBack, BackKeyBehaviour::NotAllowed, false, true, true},
        {Override::Inherit, Override::NotAllowed, BackKeyBehaviour::ScreenMoveBack, false, false, false},
        {Override::Inherit, Override::Inherit, BackKeyBehaviour::CloseFirstPopup, true, false, true},
        {Override::Inherit, Override::Inherit, BackKeyBehaviour::NotAllowed, false, false, false},
    };
    // Keeps the popup open when the key leaves B, so the stack count tells only whether the key
    // closed the popup.
    B->PopupBehaviourOnScreenTransition = PopupsBehaviourOnScreenTransition::PreserveAllOnHide;
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        SCOPED_TRACE(i);
        const Case& one = cases[i];
        B->BackKeyBehaviour = one.Configured;
        for (const bool hasPopup : {true, false}) {
            Show(B);
            // The override belongs to the instance and not to the configuration, so it is set
            // again after each Show.
            Manager.CurrentScreenInstance()->BackKeyBehaviourOverride = one.Screen;
            if (hasPopup) {
                Show(P);
                Manager.CurrentPopupInstance()->BackKeyBehaviourOverride = one.Popup;
            }
            Type({"escape"});
            Settle();
            EXPECT_EQ(Manager.PopupStackCount(), hasPopup && !one.ClosesPopup);
            const bool isLeft = hasPopup ? one.LeavesScreen : one.LeavesBareScreen;
            // A was shown before B, so it is the screen that moving back leads to.
            EXPECT_EQ(Manager.CurrentScreenConfig() == A, isLeft);
            Manager.CloseForegroundPopup();
            Settle();
        }
    }
}

TEST_F(PopupsTest, AnInputActionGoesBackWhileItIsEnabled) {
    // Keeps one set of actions for its whole life, so the action that the test enables later
    // belongs to the set that the behaviour was given.
    class Provider final : public IScreenFlowInputMapProvider {
    public:
        InputAction* GetBackButtonAction() override { return &_actions->BackKey().Back(); }

    private:
        const Ref<Quenlow::Zimbary::Gameplay::InputSystem::AutoGenerated::BaseInputActions> _actions =
            Make<Quenlow::Zimbary::Gameplay::InputSystem::AutoGenerated::BaseInputActions>();
    };

    Provider provider;
    auto& behaviour = Root.Node().Add<NewInputSystemEscapeKeyBehaviour>();
    behaviour.Init(provider);
    A->BackKeyBehaviour = BackKeyBehaviour::CloseFirstPopup;
    Show(P);
    Show(Q);
    const auto popupsAfterEscape = [&] {
        Type({"escape"});
        Settle();
        return Manager.PopupStackCount();
    };
    // An initialized behaviour is not enough: both popups stay until the action is enabled, and
    // then one key press closes just one of them.
    EXPECT_EQ(popupsAfterEscape(), 2);
    provider.GetBackButtonAction()->Enable();
    EXPECT_EQ(popupsAfterEscape(), 1);
    // The turn lets the destruction take effect. The action is still enabled, so the unchanged
    // count shows that the behaviour no longer reacts to it.
    Destroy(behaviour);
    Turn();
    EXPECT_EQ(popupsAfterEscape(), 1);
}
