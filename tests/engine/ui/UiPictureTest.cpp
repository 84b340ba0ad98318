/*
 * Draws canvases and world text into an image and judges the result by its pixels. Each test
 * builds its nodes first, calls Draw, and then reads single points or counts bright pixels in a
 * part of the image. Later changes to the nodes show up only in another Draw.
 */
#include "engine/graphics/PictureTest.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/WorldText.h"

using namespace Engine;

namespace {

struct UiPictureTest : PictureTest {
    // How many pixels of a part of the screen are brighter than half.
    static int CountBright(const Engine::Image& image, const Rect& part) {
        // Green alone decides, so white text counts while a red panel behind it does not. The far
        // edges are left out: a width of 40 from 10 covers 10 to 49.
        int count = 0;
        for (float x = part.X; x < part.Max().x; ++x) {
            for (float y = part.Y; y < part.Max().y; ++y)
                count += At(image, {x, y}).G > 128 ? 1 : 0;
        }
        return count;
    }
};

TEST_F(UiPictureTest, CanvasesAndTheirTextAreSeen) {
    constexpr Color32 Panel(200, 0, 0);
    Canvas& screen = MakeCanvas("Screen", {Width / 2, Height / 2});
    auto& panel = AddWidget<UiImage>(screen, "Panel");
    panel.SetColor(Panel);
    panel.Rectangle().SetPivot({0, 0});
    panel.Rectangle().Place({0, 0}, {40, 20}, {5, 5});
    UiText& text = MakeText(panel.Node(), "Text", "HHH", 16);
    text.Rectangle().Fill();
    const Image image = Draw();
    // Two pixels for each unit.
    EXPECT_THAT(At(image, {11, 11}), IsNear(Panel));
    EXPECT_THAT(At(image, {8, 11}), IsNear(Color32(0, 0, 0)));
    EXPECT_THAT(At(image, {88, 48}), IsNear(Panel));
    // The panel spans 10 to 90 in x. The second count begins 2 pixels behind the text and ends at
    // 88, still on the panel, whatever the width is.
    const float width = text.Lines().Size().x * 2;
    EXPECT_GT(CountBright(image, {10, 10, width, 40}), 150);
    EXPECT_EQ(CountBright(image, {10 + width + 2, 10, 76 - width, 40}), 0);
}

TEST_F(UiPictureTest, TextAndCanvasesStandInTheWorld) {
    SceneNode& sign = NewNode("Sign");
    sign.Transform().SetPosition({0, 1, 5});
    auto& text = sign.Add<WorldText>();
    text.SetText("HHH");
    text.SetFontSize(2);
    SceneNode& board = NewNode("Board");
    auto& canvas = board.Add<Canvas>();
    canvas.SetRenderMode(RenderMode::World);
    // One unit wide around x = 0, the canvas ends at 0.5, so the point at 0.6 lies just beside it.
    canvas.Rectangle().SetSize({1, 1});
    canvas.Rectangle().SetPosition({0, -1.5f, 5});
    AddWidget<UiImage>(board, "Image").Rectangle().Fill();
    Image image = Draw();
    EXPECT_GT(CountBright(image, {0, Height / 2, Width, Height / 2}), 200);
    EXPECT_THAT(Seen(image, {0, -1.5f, 5}), IsNear(Color32(255, 255, 255)));
    EXPECT_THAT(Seen(image, {0.6f, -1.5f, 5}), IsNear(Color32(0, 0, 0)));
    sign.Transform().SetLocalEuler({0, 180, 0});
    EXPECT_EQ(CountBright(Draw(), {0, Height / 2, Width, Height / 2}), 0) << "text is not seen from behind";

    canvas.SetEnabled(false);
    text.SetText("");
    image = Draw();
    EXPECT_EQ(CountBright(image, {0, 0, Width, Height}), 0);
}

}
