/*
 * Sends mouse and touch input through the event system and checks which objects receive which
 * events. Small recorder components write a word for each event into a string, so one comparison
 * covers the kind, number and order of the events. Input is written to a device and handled in the
 * next frame; Press, MoveTo, Release and Click drive the mouse. Images lie under a canvas around
 * the middle of the screen, and where they overlap, the later one is above.
 */
#include "engine/ui/UiEvents.h"

#include "support/UiTest.h"

using namespace Engine;

namespace {

// Records the events that reach it.
struct Recorder : UiComponent, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler {
    std::string _trace;

    void OnPointerDown(PointerEvent&) override { _trace += "down "; }

    void OnPointerUp(PointerEvent&) override { _trace += "up "; }

    void OnPointerClick(PointerEvent&) override { _trace += "click "; }
};

// Separate from the recorder above, so that tests of clicks are not mixed with entering and
// leaving.
struct HoverRecorder final : UiComponent, IPointerEnterHandler, IPointerExitHandler {
    std::string _trace;

    void OnPointerEnter(PointerEvent&) override { _trace += "in "; }

    void OnPointerExit(PointerEvent&) override { _trace += "out "; }
};

struct DragRecorder final : UiComponent,
                            IPotentialDragHandler,
                            IBeginDragHandler,
                            IDragHandler,
                            IEndDragHandler {
    std::string _trace;
    // The sum of the movements reported, which shows whether several steps in one frame were
    // joined without losing any.
    Vector2 _way;
    // An object that gets the drag in place of this one.
    Handle<DragRecorder> _other;

    void OnPotentialDrag(PointerEvent&) override { _trace += "maybe "; }

    void OnBeginDrag(PointerEvent& event) override {
        // Handing on takes two steps: the event names the new object, which then gets the later
        // drag events, and that object is told of the beginning here, as it would otherwise miss
        // it.
        if (_other) {
            event.Dragged = &_other->Node();
            _other->OnBeginDrag(event);
            return;
        }
        _trace += "begin ";
    }

    void OnDrag(PointerEvent& event) override {
        _trace += "drag ";
        _way += event.Delta;
    }

    void OnEndDrag(PointerEvent&) override { _trace += "end "; }
};

struct UiEventsTest : UiTest {
    Canvas& Screen = MakeCanvas("Screen");

    UiImage& AddImage(SceneNode& parent, const Vector2& size, const Vector2& place = {}) {
        auto& image = AddWidget<UiImage>(parent, "Image");
        image.Rectangle().Place({0.5f, 0.5f}, size, place);
        return image;
    }

    using UiTest::Click;

    // Clicks long after the last click.
    void Click(const Vector2& place) {
        // The pause keeps a click from being taken for the second half of a double click. Tests
        // that want quick clicks call UiTest::Click directly. Clicks on a component use the
        // inherited overload and do not wait here.
        Turn(1);
        UiTest::Click(place);
    }

    static constexpr Vector2 Middle{960, 540};
};

TEST_F(UiEventsTest, APressGoesToTheNearestObjectUpwardsAndThereToAll) {
    UiImage& outer = AddImage(Screen.Node(), {200, 200});
    UiImage& inner = AddImage(outer.Node(), {100, 100});
    auto& far = Screen.Node().Add<Recorder>();
    auto& first = outer.Node().Add<Recorder>();
    auto& second = outer.Node().Add<Recorder>();
    auto& off = outer.Node().Add<Recorder>();
    off.SetEnabled(false);
    // The inner image has no handler, so the press climbs to its parent and stops there. Both
    // recorders that are enabled get it, but the one on the canvas further up does not.
    Click(inner);
    EXPECT_EQ(first._trace, "down up click ");
    EXPECT_EQ(second._trace, "down up click ");
    EXPECT_EQ(off._trace + far._trace, "");

    // Both within one frame. Then with the release outside the object.
    first._trace.clear();
    // Press and release arrive before the same frame. Neither may be lost, although the button
    // ends up as it began.
    Input().Write("<Mouse>/leftButton", 1);
    Input().Write("<Mouse>/leftButton", 0);
    Turn();
    EXPECT_EQ(first._trace, "down up click ");
    first._trace.clear();
    Press(Middle);
    // The object that was pressed still gets the release, but there is no click, as the pointer
    // has left it.
    MoveTo({10, 10});
    Release();
    EXPECT_EQ(first._trace, "down up ");
}

TEST_F(UiEventsTest, EachFingerPressesSeparately) {
    auto& left = AddImage(Screen.Node(), {100, 100}, {-200, 0}).Node().Add<Recorder>();
    auto& right = AddImage(Screen.Node(), {100, 100}, {200, 0}).Node().Add<Recorder>();
    Input().Write("<Touchscreen>/touch0/position", MiddleOf(left));
    Input().Write("<Touchscreen>/touch0/press", 1);
    Input().Write("<Touchscreen>/touch1/position", MiddleOf(right));
    Input().Write("<Touchscreen>/touch1/press", 1);
    Turn();
    // Only the right finger is lifted. The left one is still down, so its object must have neither
    // a release nor a click.
    Input().Write("<Touchscreen>/touch1/press", 0);
    Turn();
    EXPECT_EQ(left._trace, "down ");
    EXPECT_EQ(right._trace, "down up click ");
}

TEST_F(UiEventsTest, APointerOverAChildIsOverItsParentToo) {
    UiImage& outer = AddImage(Screen.Node(), {200, 200});
    UiImage& inner = AddImage(outer.Node(), {100, 100});
    auto& around = outer.Node().Add<HoverRecorder>();
    auto& inside = inner.Node().Add<HoverRecorder>();
    // The outer image reaches 100 from the middle and the inner one 50, so 80 is over the outer
    // one alone.
    MoveTo(Middle + Vector2(80, 0));
    MoveTo(Middle);
    EXPECT_EQ(around._trace, "in ");
    EXPECT_EQ(inside._trace, "in ");
    MoveTo(Middle + Vector2(80, 0));
    EXPECT_EQ(around._trace, "in ");
    EXPECT_EQ(inside._trace, "in out ");
    // Another object appears under a resting mouse.
    AddImage(Screen.Node(), {900, 900});
    // No time passes and the mouse does not move, yet what lies under it has to be looked up again
    // in each frame.
    Turn(0, 2);
    EXPECT_EQ(around._trace, "in out ");
}

TEST_F(UiEventsTest, ADragBeginsBeyondTheThresholdAndEndsTheClickOfWhatIsInside) {
    UiImage& panel = AddImage(Screen.Node(), {400, 400});
    auto& drag = panel.Node().Add<DragRecorder>();
    auto& button = AddImage(panel.Node(), {100, 100}).Node().Add<Recorder>();
    Press(Middle);
    // A shift of 9 is still within the threshold and 12 is beyond it. Until then the panel learns
    // only that a drag may come.
    MoveTo(Middle + Vector2(9, 0));
    EXPECT_EQ(drag._trace, "maybe ");
    MoveTo(Middle + Vector2(12, 0));
    // Back within the threshold, but a drag that has begun goes on. The button gets its release
    // without a click, since the press has become a drag.
    MoveTo(Middle + Vector2(5, 0));
    Release();
    EXPECT_EQ(drag._trace, "maybe begin drag drag end ");
    EXPECT_EQ(button._trace, "down up ");

    // Several movements in one frame are one.
    drag._trace.clear();
    drag._way = {};
    Press(Middle);
    for (const float x : {30, 60, 90})
        Input().Write("<Mouse>/position", Middle + Vector2(x, 0));
    Release();
    EXPECT_EQ(drag._trace, "maybe begin drag end ");
    // The three positions are 30 apart, and the single event carries the whole way of 90.
    EXPECT_EQ(drag._way, Vector2(90, 0));
}

TEST_F(UiEventsTest, ADragCanBeHandedOn) {
    auto& outer = AddImage(Screen.Node(), {400, 400}).Node().Add<DragRecorder>();
    auto& inner = AddImage(outer.Node(), {100, 100}).Node().Add<DragRecorder>();
    inner._other = outer;
    Press(Middle);
    MoveTo(Middle + Vector2(50, 0));
    MoveTo(Middle + Vector2(60, 0));
    Release();
    // The inner object hears nothing after it has handed the drag on. The outer one was not asked
    // whether a drag may come, so its trace starts with the beginning.
    EXPECT_EQ(inner._trace, "maybe ");
    EXPECT_EQ(outer._trace, "begin drag drag end ");
}

TEST_F(UiEventsTest, TheTopmostObjectGetsTheClick) {
    auto& lower = AddImage(Screen.Node(), {100, 100}).Node().Add<Recorder>();
    Canvas& cover = MakeCanvas("Cover");
    // A lower order puts the cover beneath the screen, although it was made later, so it gets no
    // click.
    cover.SetSortOrder(-1);
    UiImage& image = AddImage(cover.Node(), {100, 100});
    auto& upper = image.Node().Add<Recorder>();
    Click(Middle);
    EXPECT_EQ(upper._trace, "");
    cover.SetSortOrder(0);
    Click(Middle);
    EXPECT_EQ(upper._trace, "down up click ") << "The later one of equals lies above.";

    // Pointers pass through what does not take them.
    lower._trace.clear();
    auto& group = cover.Node().Add<CanvasGroup>();
    // Three ways to let the pointer through, one at a time: by the group, by the image and by the
    // raycaster of the canvas. Each is undone before the next, so each of the three clicks on the
    // lower object has one cause.
    group.SetTakesPointer(false);
    Click(Middle);
    group.SetTakesPointer(true);
    image.SetTakesPointer(false);
    Click(Middle);
    image.SetTakesPointer(true);
    cover.Get<CanvasRaycaster>()->SetEnabled(false);
    Click(Middle);
    EXPECT_EQ(lower._trace, "down up click down up click down up click ");
}

TEST_F(UiEventsTest, ADoubleClickOnAPopupsButtonDoesNotReachWhatLiesBehind) {
    auto& behind = AddImage(Screen.Node(), {100, 100}).Node().Add<Recorder>();
    SceneNode& popup = AddImage(Screen.Node(), {100, 100}).Node();
    // The first click closes the popup, so the second one of a double click would land on whatever
    // is behind it.
    popup.Add<Button>().Clicked().Subscribe([&] { popup.SetActive(false); });
    Click(Middle);
    Turn(0.15);
    // This comes 0.15 seconds later and three pixels away, close enough to belong to the first
    // click, and is swallowed.
    UiTest::Click(Middle + Vector2(3, 0));
    EXPECT_EQ(behind._trace, "");
    Turn(0.2);
    UiTest::Click(Middle);
    // Two quick clicks on the same object both count. What matters is that the object has not
    // changed between them.
    UiTest::Click(Middle);
    EXPECT_EQ(behind._trace, "down up click down up click ");
}

// Destroys its node while the event is being delivered, so the event system must not use the
// object afterwards. A release that still arrives fails the test.
struct Breaker final : UiComponent, IPointerDownHandler, IPointerUpHandler {
    void OnPointerDown(PointerEvent&) override { DestroyNow(Node()); }

    void OnPointerUp(PointerEvent&) override { ADD_FAILURE(); }
};

TEST_F(UiEventsTest, AnObjectMayDestroyItselfWhileItIsPressed) {
    auto& behind = AddImage(Screen.Node(), {100, 100}).Node().Add<Recorder>();
    AddImage(Screen.Node(), {100, 100}).Node().Add<Breaker>();
    Click(Middle);
    // The release happens over the object behind, but that one was not pressed, so it gets neither
    // the release nor a click. The next click reaches it as usual.
    EXPECT_EQ(behind._trace, "");
    Click(Middle);
    EXPECT_EQ(behind._trace, "down up click ");
}

}
