/*
 * Drives buttons, toggles, sliders, text fields, drop-downs and scroll areas with simulated input
 * and checks their state, their events and the triangles they draw. The fixtures build on one
 * another: the base makes a canvas, and the derived ones add a text field or a filled scroll area
 * with a recorder for its events. Input goes in by mouse and keys, and Turn runs the frames in
 * which layout, gliding, blinking and delayed events happen. Expected event lists also prove which
 * actions stay silent.
 */
#include "engine/ui/Widgets.h"

#include "support/UiTest.h"

using namespace Engine;
using testing::ElementsAre;

namespace {

struct WidgetsTest : UiTest {
    Canvas& Screen = MakeCanvas("Screen");
    // Must stay below Screen, because members are initialised in the order of their declaration
    // and this one reads Screen.
    SceneNode& Root = Screen.Node();
};

TEST_F(WidgetsTest, AButtonIsClickedWhileItCanBeUsed) {
    Button& button = MakeButton(Root, "Play", "Play");
    int clicks = 0;
    button.Clicked().Subscribe([&] { ++clicks; });
    Click(button);
    EXPECT_EQ(clicks, 1);
    const Color usual = button.TargetGraphic()->Tint();

    button.SetInteractable(false);
    EXPECT_NE(button.TargetGraphic()->Tint(), usual);
    Click(button);
    // The button's own switch is on again from here, so it is the group above it alone that blocks
    // the next click. The count of 1 further down covers both refused clicks.
    button.SetInteractable(true);
    auto& group = Root.Add<CanvasGroup>();
    group.SetInteractable(false);
    EXPECT_FALSE(button.IsInteractable());
    Click(button);
    EXPECT_EQ(clicks, 1);
    // A button that is made below such a group is not interactable either.
    EXPECT_FALSE(MakeButton(Root, "Stop", "Stop").IsInteractable());
    // A group on the button itself cuts it off from the group on the root, which is still not
    // interactable.
    button.Node().Add<CanvasGroup>().SetIgnoresParentGroups(true);
    EXPECT_TRUE(button.IsInteractable());

    Input().Write("<Mouse>/rightButton", 1);
    Input().Write("<Mouse>/rightButton", 0);
    Turn();
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, AButtonOnAnotherDisplayCannotBeClicked) {
    Button& button = MakeButton(Root, "Play", "Play");
    int clicks = 0;
    button.Clicked().Subscribe([&] { ++clicks; });
    Screen.SetTargetDisplay(1);
    Click(button);
    EXPECT_EQ(clicks, 0);
    Screen.SetTargetDisplay(0);
    Click(button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, AToggleReportsEveryChangeUnlessItIsSetSilently) {
    Toggle& toggle = MakeToggle(Root, "Sound", "Sound");
    std::vector<bool> values;
    toggle.Changed().Subscribe([&](bool value) { values.push_back(value); });
    EXPECT_FALSE(toggle.Mark()->IsEnabled());
    Click(toggle);
    EXPECT_TRUE(toggle.Mark()->IsEnabled());
    // Four changes of value, but three events: the click gives true, this call false, the silent
    // one nothing. Setting true once more changes nothing and stays quiet too, and the last click
    // gives false.
    toggle.SetValue(false);
    toggle.SetValue(true, Notify::Nobody);
    toggle.SetValue(true);
    Click(toggle);
    EXPECT_THAT(values, ElementsAre(true, false, false));
}

TEST_F(WidgetsTest, ASliderFollowsItsHandle) {
    Slider& slider = MakeSlider(Root, "Volume");
    slider.Rectangle().SetSizeDelta({220, 40}); // 200 for the handle's middle
    slider.SetLimits(0, 10);
    std::vector<float> values;
    slider.Changed().Subscribe([&](float value) { values.push_back(value); });
    // The handle's middle travels 200 for the limits 0 to 10, so 20 pixels make one unit and the
    // slider's middle stands for 5. The value 0 lies 100 to the left.
    const Vector2 middle = MiddleOf(slider);
    const Vector2 start = middle - Vector2(100, 0);
    // A handle that is pressed beside its middle keeps that distance.
    Press(start + Vector2(5, 0));
    EXPECT_THAT(values, ElementsAre());
    // The handle was gripped 5 to the right of its middle, so with the pointer at middle + 5 the
    // handle's middle is exactly at the slider's middle, which is 5 and not 5.25.
    MoveTo(middle + Vector2(5, 0));
    Release();
    EXPECT_FLOAT_EQ(slider.Value(), 5);
    // 150 of the 200 pixels are to the left of this point: 150 / 200 * 10 = 7.5.
    Press(middle + Vector2(50, 0));
    EXPECT_FLOAT_EQ(slider.Value(), 7.5f) << "A press beside it brings it there.";
    // Far beyond the end the value stops at the upper limit, and the movement upwards has no
    // influence.
    MoveTo(middle + Vector2(500, 300));
    Release();
    EXPECT_FLOAT_EQ(slider.Value(), 10);

    slider.SetValue(3);
    // The handle is placed by its anchor as a share of the range: 3 of 10 is 0.3.
    EXPECT_FLOAT_EQ(slider.HandleRectangle()->AnchorMin().x, 0.3f);
    slider.SetValue(2, Notify::Nobody);
    EXPECT_THAT(values, ElementsAre(5, 7.5f, 10, 3));
}

// Writes the five events of a text field into one list, each with its name and the text it
// carried, so that tests can check their order across different events.
struct TextFieldTest : WidgetsTest {
    TextField& Field = MakeTextField(Root, "Name", "Your name");
    std::vector<std::string> Events;

    TextFieldTest() {
        const auto record = [this](const char* name) {
            // Only the pointer to the name is kept. That works because the names passed below are
            // string literals, which live as long as the program.
            return [this, name](const std::string& text) { Events.push_back(std::string(name) + text); };
        };
        Field.Changed().Subscribe(record("changed "));
        Field.Submitted().Subscribe(record("submitted "));
        Field.EditEnded().Subscribe(record("ended "));
        Field.Selected().Subscribe(record("selected "));
        Field.Deselected().Subscribe(record("deselected "));
    }

    // Ends the editing while the recorder still exists.
    ~TextFieldTest() override { Field.LeaveFocus(); }
};

TEST_F(TextFieldTest, ChangesWithTheKeysThatAreTyped) {
    Type("x");
    EXPECT_EQ(Field.Text(), "") << "It does not listen yet.";
    Click(Field);
    EXPECT_TRUE(Input().IsTextWanted());
    Type("Zoë 🙂");
    EXPECT_FALSE(Field.Placeholder()->IsEnabled());
    // The caret moves and deletes by characters, not by bytes. Backspace takes the whole emoji,
    // two steps left lead over the blank and the ë, delete removes the ë, and the typed e lands
    // before the blank.
    Type({"backspace"});
    Type({"leftArrow"});
    Type({"leftArrow"});
    Type({"delete"});
    Type("e");
    Type({"enter"});
    EXPECT_EQ(Field.Text(), "Zoe ");
    EXPECT_FALSE(Field.IsFocused());
    EXPECT_FALSE(Input().IsTextWanted());
    // A string typed in one call raises one change. Enter submits first, then ends the editing and
    // then deselects, all with the final text.
    EXPECT_THAT(Events, ElementsAre("selected ", "changed Zoë 🙂", "changed Zoë ", "changed Zo ",
                            "changed Zoe ", "submitted Zoe ", "ended Zoe ", "deselected Zoe "));
}

TEST_F(TextFieldTest, EscapeBringsTheFormerTextBack) {
    Field.SetText("Mira", Notify::Nobody);
    Field.Focus();
    Type("nd");
    // Forgets the events of focusing and typing, so that the list below holds just what escape
    // causes: the old text is reported as a change before the editing ends.
    Events.clear();
    Type({"escape"});
    EXPECT_FALSE(Field.IsFocused());
    EXPECT_THAT(Events, ElementsAre("changed Mira", "ended Mira", "deselected Mira"));
    Field.Cancel();
    EXPECT_EQ(Events.size(), 3u) << "There is nothing to cancel.";
}

TEST_F(TextFieldTest, StopsEditingWhenItIsHidden) {
    Field.Focus();
    Events.clear();
    // Hiding the canvas above the field is enough to end the editing. Nothing is submitted, the
    // wish for text input is withdrawn and the selection is cleared.
    Screen.Node().SetActive(false);
    EXPECT_FALSE(Field.IsFocused());
    EXPECT_FALSE(Input().IsTextWanted());
    EXPECT_THAT(Events, ElementsAre("ended ", "deselected "));
    EXPECT_FALSE(Part<UiEvents>().Selected());
}

TEST_F(TextFieldTest, TypingReplacesWhatIsSelected) {
    Field.SetText("one two", Notify::Nobody);
    Field.Focus();
    Type({"home"});
    // Each press with shift extends the selection by one character from the beginning, which makes
    // it "on". Typing "al" then replaces these two and leaves "e two" behind them.
    Type({"leftShift", "rightArrow"});
    Type({"leftShift", "rightArrow"});
    EXPECT_EQ(Field.SelectedText(), "on");
    Type("al");
    EXPECT_EQ(Field.Text(), "ale two");
    Type({"leftCtrl", "a"});
    Type({"backspace"});
    EXPECT_EQ(Field.Text(), "");

    // By mouse: from the end back to the beginning.
    Field.SetText("word", Notify::Nobody);
    // The text's area is wider than the four letters, so a press in its middle puts the caret
    // behind the last one. 300 to the left is beyond the first.
    const Vector2 place = MiddleOf(*Field.TextComponent());
    Drag(place, place - Vector2(300, 0));
    EXPECT_EQ(Field.SelectedText(), "word");
    Click(Vector2(5, 5));
    EXPECT_FALSE(Field.IsFocused()) << "A click elsewhere ends it.";
}

TEST_F(TextFieldTest, TakesNoLineFeedsAndHidesWhatIsSecret) {
    Field.SetContent(TextContent::Masked);
    Field.Focus();
    // The line feed is dropped and the rest is kept. Four characters remain, which show as four
    // stars although they take eight bytes in UTF-8.
    Type("ab\n🙂é");
    EXPECT_EQ(Field.Text(), "ab🙂é");
    EXPECT_EQ(Field.TextComponent()->Text(), "****");
    Field.SetContent(TextContent::Standard);
    EXPECT_EQ(Field.TextComponent()->Text(), "ab🙂é");
    // The field still had the focus, yet once it is not interactable the keys no longer change its
    // text.
    Field.SetInteractable(false);
    Type({"backspace"});
    EXPECT_EQ(Field.Text(), "ab🙂é");
}

TEST_F(TextFieldTest, LongTextMovesWithTheCaret) {
    Field.Focus();
    Type(std::string(200, 'm'));
    const Rectangle& text = Field.TextComponent()->Rectangle();
    // The text's rectangle is shifted inside its window, so the caret's place in the window is
    // that shift plus its place in the line. It has to equal the width, which puts the caret at
    // the right edge.
    const float end = text.AnchoredPosition().x + Field.TextComponent()->Lines().PlaceOf(200).x;
    EXPECT_NEAR(end, text.Width(), 0.1f);
    EXPECT_GE(Screen.Picture()->Glyphs().size(), 200u) << "The text's own place is far away from the window.";
    Type({"home"});
    EXPECT_EQ(text.AnchoredPosition().x, 0);
}

TEST_F(TextFieldTest, AFieldThatGrowsShowsAsMuchAsItCan) {
    // Popups begin small.
    const Vector2 size = Field.Rectangle().SizeDelta();
    Field.Rectangle().SetSizeDelta({60, size.y});
    Field.SetText("ana@b.org");
    Field.Focus();
    const Rectangle& text = Field.TextComponent()->Rectangle();
    // In the narrow field the text is shifted to the left to show its end. After the field has
    // grown, the whole text fits and the shift must go, although the caret has not moved.
    EXPECT_LT(text.AnchoredPosition().x, 0);
    Field.Rectangle().SetSizeDelta(size);
    Turn();
    EXPECT_EQ(text.AnchoredPosition().x, 0);
}

TEST_F(TextFieldTest, TheCaretStaysInViewBehindBlanksToo) {
    Field.Focus();
    Type(std::string(300, ' '));
    const Rectangle& text = Field.TextComponent()->Rectangle();
    // Blanks at the end of a line must count in the caret's place. If they were left out, the
    // caret would stop behind the last visible character.
    const float end = text.AnchoredPosition().x + Field.TextComponent()->Lines().PlaceOf(300).x;
    EXPECT_NEAR(end, text.Width(), 0.1f);
    // The caret is one rectangle of four vertices. Half a second later it is in its dark phase,
    // and the picture has exactly these four fewer.
    const std::size_t withCaret = Screen.Picture()->Vertices().size();
    Turn(0.5);
    EXPECT_EQ(Screen.Picture()->Vertices().size(), withCaret - 4) << "It blinks.";
}

TEST_F(WidgetsTest, ADropDownOffersItsOptions) {
    DropDown& dropDown = MakeDropDown(Root, "Quality", {"Low", "Middle", "High"});
    std::vector<int> values;
    dropDown.Changed().Subscribe([&](int value) { values.push_back(value); });
    EXPECT_EQ(dropDown.Caption()->Text(), "Low");
    Click(dropDown);
    ASSERT_TRUE(dropDown.IsOpen());
    // Gives the opened list a frame before its rows are clicked.
    Turn();
    // The rows follow below, each as high as the control.
    Click(MiddleOf(dropDown) - Vector2(0, 2 * dropDown.Rectangle().Height()));
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(dropDown.Caption()->Text(), "Middle");
    Click(dropDown);
    Click(Vector2(5, 5));
    EXPECT_FALSE(dropDown.IsOpen()) << "A click beside the list closes it.";
    dropDown.SetValue(2, Notify::Nobody);
    // The value 2 does not exist among two options and falls back to the last one, 1. This raises
    // no event, so the list below holds only the click and the final SetValue.
    dropDown.SetOptions({"One", "Two"});
    EXPECT_EQ(dropDown.Value(), 1);
    dropDown.SetValue(0);
    EXPECT_THAT(values, ElementsAre(1, 0));
}

// Fills a scroll area with ten rows of height 60, 600 in all. The visible part is 300 high, which
// leaves 300 to scroll.
struct ScrollAreaTest : WidgetsTest {
    ScrollArea& Area = MakeScrollArea(Root, "Rows");
    std::vector<Button*> Rows;
    int Scrolls = 0;

    ScrollAreaTest() {
        for (int i = 0; i < 10; ++i) {
            Rows.push_back(&MakeButton(Area.Content()->Node(), "Row", "Row"));
            Rows.back()->Node().Add<LayoutElement>().SetPreferredSize(Vector2(300, 60));
        }
        Area.Scrolled().Subscribe([this](const Vector2&) { ++Scrolls; });
        // The layout needs frames to give the rows their places. Movements reported meanwhile are
        // not the tests' concern, so the count starts over afterwards.
        Turn(0.02, 2);
        Scrolls = 0;
    }
};

TEST_F(ScrollAreaTest, IsDraggedAndGlidesOn) {
    EXPECT_EQ(Area.Content()->Height(), 600);
    EXPECT_FLOAT_EQ(Area.NormalizedPosition().y, 1);
    int clicks = 0;
    for (Button* const row : Rows)
        row->Clicked().Subscribe([&] { ++clicks; });
    const Vector2 middle = MiddleOf(Area);
    // Each of the five steps moves 20 upwards. The first one only starts the drag, and the other
    // four move the content by 4 * 20 = 80. The 40 to the side are ignored, since the content
    // moves only vertically.
    Drag(middle, middle + Vector2(40, 100), 0.02);
    EXPECT_EQ(clicks, 0) << "A press that became a drag is no click.";
    // It follows from where the drag began, which is the first of five steps.
    EXPECT_EQ(Scrolls, 4);
    EXPECT_EQ(Area.Content()->AnchoredPosition(), Vector2(0, 80));
    Turn(0.02, 3);
    const float glided = Area.Content()->AnchoredPosition().y;
    EXPECT_GT(glided, 80);
    Press(middle);
    // This press does not move, so unlike the drag it reaches the row as a click. The remaining
    // speed is gone as well: three more frames leave the content in place.
    Release();
    Turn(0.02, 3);
    EXPECT_EQ(Area.Content()->AnchoredPosition().y, glided) << "A press stops it,";
    EXPECT_EQ(clicks, 1) << "and is a click.";
}

TEST_F(ScrollAreaTest, SpringsBackFromBeyondItsEdge) {
    const Vector2 middle = MiddleOf(Area);
    Press(middle + Vector2(0, 20));
    // This first step only starts the drag. The next one pulls 100 down from the upper edge, and
    // the content follows by less than that, as if on a spring.
    MoveTo(middle);
    MoveTo(middle - Vector2(0, 100));
    const float pulled = Area.Content()->AnchoredPosition().y;
    EXPECT_LT(pulled, 0);
    EXPECT_GT(pulled, -100);
    Release();
    // Two seconds in steps of 0.02 are enough for the content to return.
    Turn(0.02, 100);
    EXPECT_NEAR(Area.Content()->AnchoredPosition().y, 0, 0.1f);

    // With the hard limit the same pull does not move the content past its edge, even while the
    // button is held.
    Area.SetLimit(ScrollLimit::Hard);
    Press(middle + Vector2(0, 20));
    MoveTo(middle);
    MoveTo(middle - Vector2(0, 100));
    EXPECT_NEAR(Area.Content()->AnchoredPosition().y, 0, 0.1f);
    Release();
}

TEST_F(ScrollAreaTest, IsScrolledByCodeAndByTheMouseWheel) {
    Area.SetVerticalPosition(0);
    // 0 is the bottom and 1 the top, so the content is shifted by all of 600 - 300. The position
    // changes at once, the event waits for the next frame.
    EXPECT_FLOAT_EQ(Area.Content()->AnchoredPosition().y, 300);
    EXPECT_EQ(Scrolls, 0);
    Turn();
    EXPECT_EQ(Scrolls, 1) << "Several movements in a frame raise one event.";
    Area.Content()->SetAnchoredPosition({0, 150});
    Turn();
    EXPECT_EQ(Scrolls, 2);
    EXPECT_FLOAT_EQ(Area.NormalizedPosition().y, 0.5f);
    Area.SetVerticalPosition(0);
    MoveTo(MiddleOf(Area));
    Input().Write("<Mouse>/scroll", Vector2(0, 1));
    Turn();
    // One notch moves four rows of 60, from 300 to 300 - 240 = 60.
    EXPECT_FLOAT_EQ(Area.Content()->AnchoredPosition().y, 60) << "Four of its small rows.";
    // Now only 100 are visible and the bottom is at 500. Four rows would skip content that was
    // never seen, so a notch is held to the visible height: 500 - 100 = 400.
    Area.Rectangle().SetSizeDelta({360, 100});
    Area.SetVerticalPosition(0);
    Input().Write("<Mouse>/scroll", Vector2(0, 1));
    Turn();
    EXPECT_FLOAT_EQ(Area.Content()->AnchoredPosition().y, 400) << "Nothing is passed over.";
    // A hundred notches at once still stop at the upper edge.
    Input().Write("<Mouse>/scroll", Vector2(0, 100));
    Turn();
    EXPECT_FLOAT_EQ(Area.Content()->AnchoredPosition().y, 0);
}

TEST_F(WidgetsTest, FilledImagesShowAPartOfTheirArea) {
    auto& image = AddWidget<UiImage>(Root, "Image");
    // Measures the share of the image that is really drawn by adding up the areas of the triangles
    // on the canvas. This needs the image to be the only thing there and its triangles not to
    // overlap.
    const auto coveredBy = [&](FillMethod method, FillOrigin origin, float amount) {
        image.SetFill(method, origin);
        image.SetFillAmount(amount);
        const DrawList& picture = *Screen.Picture();
        float covered = 0;
        for (std::size_t i = 0; i < picture.Indices().size(); i += 3) {
            const auto corner = [&](std::size_t n) {
                return Vector2(picture.Vertices()[picture.Indices()[i + n]].Position);
            };
            const Vector2 a = corner(1) - corner(0);
            const Vector2 b = corner(2) - corner(0);
            // The cross product of two edges is twice the triangle's area. Its sign depends on the
            // winding, which must not matter here.
            covered += std::abs(a.x * b.y - a.y * b.x) / 2;
        }
        // The full image measures 100 by 100, so the result is a share from 0 to 1.
        return covered / 10000;
    };
    for (const FillOrigin origin :
        {FillOrigin::Bottom, FillOrigin::Right, FillOrigin::Top, FillOrigin::Left}) {
        EXPECT_NEAR(coveredBy(FillMethod::Horizontal, origin, 0.3f), 0.3f, 1e-3f);
        EXPECT_NEAR(coveredBy(FillMethod::Radial, origin, 0.25f), 0.25f, 1e-3f);
        EXPECT_NEAR(coveredBy(FillMethod::Radial, origin, 0.875f), 0.875f, 1e-3f);
        // Amounts outside 0 to 1 are clamped: 1.5 covers the whole image, and -1 below covers
        // nothing.
        EXPECT_NEAR(coveredBy(FillMethod::Radial, origin, 1.5f), 1, 1e-3f);
    }
    EXPECT_EQ(coveredBy(FillMethod::Vertical, FillOrigin::Top, -1), 0);
}

}
