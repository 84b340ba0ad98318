/*
 * Checks how canvases scale to the screen, what they paint in which order, and when they paint
 * again. The tests build small trees of coloured images under a canvas and read the colours back
 * from its picture, so a list of colours stands for both order and transparency. Turn runs frames,
 * in which layouts and scalers take effect, while Picture already shows changes made since the
 * last frame. Counters of pictures and layouts prove that unchanged canvases are left alone. The
 * last tests cover canvases placed by a camera and the notices sent below groups.
 */
#include "engine/ui/Canvas.h"

#include "engine/device/DeviceInfo.h"
#include "engine/scene/Scene.h"
#include "engine/ui/UiLoop.h"
#include "support/UiTest.h"

using namespace Engine;

namespace {

struct CanvasTest : UiTest {
    Canvas& Screen = MakeCanvas("Screen");

    // The image is centred on its parent and 100 units wide and high; place moves it from there.
    UiImage& AddImage(SceneNode& parent, const Color& color, const Vector2& place = {}) {
        auto& image = AddWidget<UiImage>(parent, "Image");
        image.SetColor(color);
        image.Rectangle().Place({0.5f, 0.5f}, {100, 100}, place);
        return image;
    }

    // The colours of what is painted, in order.
    static std::vector<Color32> Painted(Canvas& canvas) {
        std::vector<Color32> colors;
        const DrawList& picture = *canvas.Picture();
        // A plain image is one rectangle of four vertices in one colour, so the first of each four
        // is enough. An image made of more rectangles would appear several times.
        for (std::size_t i = 0; i < picture.Vertices().size(); i += 4)
            colors.push_back(picture.Vertices()[i].Color);
        return colors;
    }
};

constexpr Color32 Red(255, 0, 0);
constexpr Color32 Green(0, 255, 0);

TEST_F(CanvasTest, FillsTheScreenInUnitsOfItsScaler) {
    struct Case {
        Vector2Int Screen;
        float Match;
        Vector2 Size;
    };

    // The unit refers to a screen of 1920 by 1080. A match of 0 goes by the width: 960 pixels are
    // half of 1920, the scale is 0.5 and the height becomes 1080 / 0.5 = 2160. A match of 1 goes
    // by the height. For 480 by 1080 a match of 0.5 gives a scale of 0.5, between the ratios 0.25
    // and 1.
    for (const Case& test : std::vector<Case>{{{1920, 1080}, 0, {1920, 1080}}, {{960, 1080}, 0, {1920, 2160}},
             {{960, 1080}, 1, {960, 1080}}, {{480, 1080}, 0.5f, {960, 2160}}, {{3840, 1080}, 0, {1920, 540}},
             {{3840, 1080}, 0.5f, {3456, 972}}}) {
        Part<DeviceInfo>().SetScreenSize(test.Screen.x, test.Screen.y);
        Screen.Get<CanvasScaler>()->SetMatch(test.Match);
        Turn();
        EXPECT_NEAR(Screen.Rectangle().Width(), test.Size.x, 0.01f);
        EXPECT_NEAR(Screen.Rectangle().Height(), test.Size.y, 0.01f);
        // Whatever the scale, the world corners of an overlay are pixels of the screen: corner 0
        // is the lower left at the origin and corner 2 the upper right.
        const std::array<Vector3, 4> corners = Screen.Rectangle().WorldCorners();
        EXPECT_NEAR(Distance(corners[0], Vector3()), 0, 0.01f);
        EXPECT_NEAR(Distance(corners[2], Vector3(test.Screen, 0)), 0, 0.01f);
    }
}

TEST_F(CanvasTest, PaintsParentsFirstAndSiblingsInOrder) {
    UiImage& first = AddImage(Screen.Node(), Red);
    AddImage(first.Node(), Green);
    UiImage& last = AddImage(Screen.Node(), Color::White);
    Turn();
    EXPECT_EQ(Painted(Screen), (std::vector{Red, Green, Color32(Color::White)}));
    // Index 0 makes it the first sibling, so it is painted first and lies beneath the others.
    last.Node().SetSiblingIndex(0);
    EXPECT_EQ(Painted(Screen), (std::vector{Color32(Color::White), Red, Green}));
    // Turning off the image hides itself alone and its child is still painted; making the node
    // inactive takes the child away too.
    first.SetEnabled(false);
    EXPECT_EQ(Painted(Screen), (std::vector{Color32(Color::White), Green}));
    first.Node().SetActive(false);
    EXPECT_EQ(Painted(Screen), (std::vector{Color32(Color::White)}));
}

TEST_F(CanvasTest, GroupsFadeTheirChildren) {
    UiImage& image = AddImage(Screen.Node(), Red);
    AddImage(image.Node(), Green).Node().Add<CanvasGroup>().SetAlpha(0.5f);
    auto& group = image.Node().Add<CanvasGroup>();
    group.SetAlpha(0.5f);
    // The alphas of nested groups multiply. The outer image has 0.5, or 128 of 255, and the inner
    // one 0.5 * 0.5 = 0.25, which is 64.
    EXPECT_EQ(Painted(Screen), (std::vector{Color32(255, 0, 0, 128), Color32(0, 255, 0, 64)}));
    // The search begins at the node itself, so this finds the outer group. Red becomes opaque, and
    // the inner image keeps the half of its own group.
    image.GetInChildren<CanvasGroup>()->SetEnabled(false);
    EXPECT_EQ(Painted(Screen), (std::vector{Red, Color32(0, 255, 0, 128)}));
    group.SetEnabled(true);
    // The outer group is on again, but the inner one no longer multiplies with it and stays at 128
    // instead of 64.
    image.Node().Child(0).Require<CanvasGroup>().SetIgnoresParentGroups(true);
    EXPECT_EQ(Painted(Screen).back(), Color32(0, 255, 0, 128));
}

TEST_F(CanvasTest, MasksCutOffWhatExtendsBeyondThem) {
    UiImage& window = AddImage(Screen.Node(), Red);
    window.Node().Add<Mask>();
    // Shifted by 80, the image covers x from 990 to 1090, while the window ends at 1010. A strip
    // 20 wide remains visible.
    UiImage& inside = AddImage(window.Node(), Green, {80, 0});
    Turn();
    // The window is 100 wide around the middle of the screen at (960, 540), so its lower left
    // corner is (910, 490).
    EXPECT_EQ(Screen.Picture()->Commands().back().Clip, (Rect{910, 490, 100, 100}));
    // The point at x = 1000 lies in both images and the child is above. The one at 1030 lies in
    // the child but beyond the mask.
    EXPECT_EQ(Part<UiEvents>().HitAt({1000, 540}).Graphic.Get(), &inside);
    EXPECT_FALSE(Part<UiEvents>().HitAt({1030, 540}).Graphic) << "Parts that are cut off cannot be hit.";
}

TEST_F(CanvasTest, NestedCanvasesMayHaveAnOrderOfTheirOwn) {
    UiImage& panel = AddImage(Screen.Node(), Red);
    // The new canvas sits on the panel's own node, so it takes over the panel and what is below
    // it. While it does not override the sorting, its content is still painted in its place within
    // the outer picture.
    auto& inner = panel.Node().Add<Canvas>();
    AddImage(Screen.Node(), Green);
    EXPECT_EQ(Painted(Screen), (std::vector{Red, Green}));
    inner.SetOverridesSorting(true);
    inner.SetSortOrder(1);
    // From now on there are two pictures, and the red panel has left the outer one. The inner
    // canvas still counts as part of the same root.
    EXPECT_EQ(Painted(Screen), (std::vector{Green}));
    EXPECT_EQ(Painted(inner), (std::vector{Red}));
    EXPECT_EQ(&inner.Root(), &Screen);
    // A change repaints only the canvas that shows it.
    const int before = Screen.PicturesMade();
    panel.SetColor(Color::White);
    EXPECT_EQ(Painted(inner), (std::vector{Color32(Color::White)}));
    Turn();
    EXPECT_EQ(Screen.PicturesMade(), before);
    // Its content does not fall back to the outer canvas, which would show red again.
    inner.SetEnabled(false);
    EXPECT_EQ(Painted(Screen), (std::vector{Green})) << "A canvas that is off shows nothing.";
}

TEST_F(CanvasTest, AnUnchangedCanvasIsNeitherLaidOutNorPaintedAgain) {
    Rectangle& box = AddRectangle(Screen.Node(), "Box");
    box.Node().Add<VerticalLayout>();
    for (int i = 0; i < 20; ++i)
        MakeButton(box.Node(), "Button", "Button");
    MakeTextField(box.Node(), "Field", "Name");
    MakeScrollArea(box.Node(), "Area");
    // Three frames let the new widgets settle before the counters are read.
    Turn(0.1, 3);
    const int layouts = Part<UiLoop>().LayoutsDone();
    const int pictures = Screen.PicturesMade();
    Turn(0.1, 10);
    EXPECT_EQ(Part<UiLoop>().LayoutsDone(), layouts);
    EXPECT_EQ(Screen.PicturesMade(), pictures);
    box.Get<VerticalLayout>()->SetSpacing(3);
    Turn();
    // Exactly one more of each: the new spacing must not cause a second layout or another picture
    // in the same frame.
    EXPECT_EQ(Part<UiLoop>().LayoutsDone(), layouts + 1);
    EXPECT_EQ(Screen.PicturesMade(), pictures + 1);
}

// Pointer positions are in pixels, so a click on a canvas that is moved, turned and scaled has to
// be traced from the main camera through the scene.
TEST_F(CanvasTest, ACanvasInTheWorldIsClickedThroughTheCamera) {
    SceneNode& eye = NewNode("Eye");
    eye.SetTag("MainCamera");
    eye.Add<Camera>();
    SceneNode& board = NewNode("Board");
    auto& canvas = board.Add<Canvas>();
    canvas.SetRenderMode(RenderMode::World);
    // Without a raycaster on it the canvas would be visible but take no clicks.
    board.Add<CanvasRaycaster>();
    canvas.Rectangle().SetSize({200, 100});
    // A hundred units become one unit of the world, so the board is 2 wide and 1 high, five units
    // before the camera.
    canvas.Rectangle().SetLocalScale(Vector3(0.01f));
    canvas.Rectangle().SetPosition({1, 0, 5});
    canvas.Rectangle().SetEuler({0, 30, 0});
    Button& button = MakeButton(board, "Button", "Read");
    // Anchored to the upper right corner and moved in by half its size, so it just fits. A
    // position off the centre would reveal errors in the rotation or scale that the middle of the
    // board hides.
    button.Rectangle().Place({1, 1}, {40, 20}, {-20, -10});
    int clicks = 0;
    button.Clicked().Subscribe([&] { ++clicks; });
    Turn();
    Click(button);
    EXPECT_EQ(clicks, 1);

    // A canvas can move without being painted anew, and an overlay covers it.
    const int before = canvas.PicturesMade();
    // The picture is kept in the canvas's own units, so moving the canvas changes where it is
    // shown and not what it contains.
    canvas.Rectangle().SetPosition({0, 0, 5});
    Turn();
    EXPECT_EQ(canvas.PicturesMade(), before);
    // The red image fills the screen canvas. The click lands on it, although the button is still
    // at that point behind it.
    AddImage(Screen.Node(), Red).Rectangle().Fill();
    Click(button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(CanvasTest, ACanvasCanStandBeforeACamera) {
    SceneNode& eye = NewNode("Eye");
    auto& camera = eye.Add<Camera>();
    // The camera is moved and turned so that the canvas must follow it; at the origin a canvas
    // that ignored the camera could pass.
    eye.Transform().SetPosition({3, 4, 5});
    eye.Transform().SetEuler({10, 20, 0});
    Screen.SetRenderMode(RenderMode::Camera);
    EXPECT_TRUE(Screen.IsOnScreen()) << "Without a camera it is an overlay.";
    Screen.SetCamera(camera);
    Screen.SetPlaneDistance(10);
    Turn();
    EXPECT_EQ(Screen.Rectangle().Size(), Vector2(1920, 1080));
    // Seen through the camera, the upper right corner falls on the upper right pixel, and its
    // depth is the plane distance of 10.
    const Vector3 corner = camera.WorldToScreen(Screen.Rectangle().WorldCorners()[2]);
    EXPECT_NEAR(Distance(corner, Vector3(1920, 1080, 10)), 0, 0.05f);
}

// Counts the notices, so that a test can tell one from none or several.
struct GroupListener final : Component {
    int Calls = 0;

    void OnCanvasGroupChanged() override { ++Calls; }
};

TEST_F(CanvasTest, ComponentsAreNotifiedOfChangesInGroupsAboveThem) {
    UiImage& image = AddImage(Screen.Node(), Red);
    UiImage& inner = AddImage(image.Node(), Red);
    auto& listener = inner.Node().Add<GroupListener>();
    // Returns how many notices an action causes, regardless of those before it.
    const auto callsOf = [&](auto&& action) {
        const int before = listener.Calls;
        action();
        return listener.Calls - before;
    };
    auto& group = Screen.Node().Add<CanvasGroup>();
    EXPECT_EQ(listener.Calls, 1) << "A new group is a change.";
    EXPECT_EQ(callsOf([&] { group.SetInteractable(false); }), 1);
    // Setting the value it already has is no change and must stay silent.
    EXPECT_EQ(callsOf([&] { group.SetInteractable(false); }), 0);
    EXPECT_EQ(callsOf([&] { group.SetEnabled(false); }), 1);
    EXPECT_EQ(callsOf([&] { group.SetAlpha(0.5f); }), 0) << "The transparency is no reason to notify them.";
    // The listener is a child of this image, so a group added between it and the canvas concerns
    // it as well.
    EXPECT_EQ(callsOf([&] { image.Node().Add<CanvasGroup>(); }), 1);
}

}
