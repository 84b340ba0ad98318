/*
 * Checks the colour picker from its arithmetic up to its widgets. The first two tests call the HSV
 * conversion and the model directly. The last one builds a ring and a circle slider on a canvas,
 * works them with mouse input, and compares the reported values with the places of the handles.
 */
#include "support/UiTest.h"
#include "things/colorpicker/ColorPickerModel.h"
#include "things/colorpicker/RoundSliders.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker;
using Game::Scripts::Gameplay::UI::ColorPicker::ColorPickerModel;

class ColorPickerTest : public UiTest {};

TEST_F(ColorPickerTest, HuesGoFromRedOverGreenAndBlueBackToRed) {
    struct Case {
        Color Rgb;
        double H, S, V;
    };

    // Hues are in degrees, the other two from 0 to 1. White and black have no hue and expect 0. In
    // the last case the largest channel is 0.4 and the smallest 0.2, so V is 0.4 and S is 0.2 /
    // 0.4 = 0.5. Its channels are the whole bytes 51 and 102, so truncation loses nothing.
    for (const Case& example :
        {Case{{1, 0, 0}, 0, 1, 1}, Case{{1, 1, 0}, 60, 1, 1}, Case{{0, 1, 0}, 120, 1, 1},
            Case{{0, 1, 1}, 180, 1, 1}, Case{{0, 0, 1}, 240, 1, 1}, Case{{1, 0, 1}, 300, 1, 1},
            Case{{1, 1, 1}, 0, 0, 1}, Case{{0, 0, 0}, 0, 0, 0}, Case{{0.2f, 0.4f, 0.4f}, 180, 0.5, 0.4}}) {
        const HsvColor hsv = HSVUtil::ConvertRgbToHsv(example.Rgb);
        EXPECT_NEAR(hsv.H, example.H, 1e-9);
        EXPECT_NEAR(hsv.S, example.S, 1e-9);
        EXPECT_NEAR(hsv.V, example.V, 1e-9);
        const Color back = HSVUtil::ConvertHsvToRgb(hsv.H, hsv.S, hsv.V, 0.5f);
        EXPECT_NEAR(back.R, example.Rgb.R, 1e-6f);
        EXPECT_NEAR(back.G, example.Rgb.G, 1e-6f);
        EXPECT_NEAR(back.B, example.Rgb.B, 1e-6f);
        EXPECT_EQ(back.A, 0.5f);
    }
    // Colour channels are truncated to whole bytes first.
    EXPECT_EQ(HSVUtil::ConvertRgbToHsv({0.5f, 0, 0}).V, 127 / 255.0);
}

TEST_F(ColorPickerTest, ANewHueKeepsTheShade) {
    ColorPickerModel model(Color::White);
    // White has hue 0, so the pure hue is red, while the final colour has no saturation and stays
    // white.
    EXPECT_EQ(model.Color(), Color(1, 0, 0));
    EXPECT_EQ(model.FinalColor(), Color::White);
    model.UpdateSV(0.5f, 0.8f);
    model.UpdateRGB({0, 0, 1});
    // With S 0.5 and V 0.8, the channels that pure blue lacks become 0.8 * (1 - 0.5) = 0.4, and
    // blue itself 0.8.
    EXPECT_NEAR(model.FinalColor().R, 0.4f, 1e-6f);
    EXPECT_NEAR(model.FinalColor().G, 0.4f, 1e-6f);
    EXPECT_NEAR(model.FinalColor().B, 0.8f, 1e-6f);
}

TEST_F(ColorPickerTest, HandlesStayOnTheirRingAndInTheirCircle) {
    Canvas& canvas = MakeHiddenCanvas();
    // The pointer is never read; its type alone tells the lambda which slider to add.
    const auto add = [&]<class TSlider>(TSlider*, float x) -> TSlider& {
        auto& area = AddWidget<UiImage>(canvas, "Area");
        area.Rectangle().Place({0, 0}, Vector2(200), {x, 200});
        auto& slider = area.Node().template Add<TSlider>();
        slider._handleRect = AddRectangle(area.Node(), "Handle");
        slider._handleRect->SetSizeDelta(Vector2(20));
        return slider;
    };
    RingSlider& ring = add(static_cast<RingSlider*>(nullptr), 200);
    CircleSlider& circle = add(static_cast<CircleSlider*>(nullptr), 600);
    // The sliders wake only now, when their handles are already set.
    canvas.Node().SetActive(true);
    Turn();

    std::vector<float> turns;
    ring.OnValueChanged().Subscribe([&](float value) { turns.push_back(value); });
    // Clicks to the right of, below and to the left of the centre, at different distances.
    for (const Vector2& point : {Vector2(250, 200), Vector2(200, 110), Vector2(101, 200)})
        Click(point);
    // Values run clockwise from the top as parts of a full turn. The clicks are 50, 90 and 99
    // pixels from the centre, so only the angle counts.
    EXPECT_THAT(turns,
        testing::ElementsAre(testing::FloatEq(0.25f), testing::FloatEq(0.5f), testing::FloatEq(0.75f)));
    EXPECT_NEAR(ring._handleRect->AnchorMin().x, 0, 1e-6f);
    // Init moves the handle to the right edge but reports no change, so the count stays at 3.
    ring.Init(0.25f);
    EXPECT_NEAR(ring._handleRect->AnchorMin().x, 1, 1e-6f);
    EXPECT_EQ(turns.size(), 3u);

    Vector2 shade;
    circle.OnValueChanged().Subscribe([&](float saturation, float value) { shade = {saturation, value}; });
    // The drag ends about 140 pixels from the centre, outside the circle's radius of 100. The
    // handle stops on the rim at 45 degrees, where x is 0.5 + 0.354 = 0.854 of the width.
    Drag({600, 200}, {699, 299});
    EXPECT_EQ(shade, Vector2(1));
    EXPECT_NEAR(circle._handleRect->AnchorMin().x, 0.5f + std::sqrt(0.125f), 1e-5f);
    circle.Init(0.8f, 0.7f);
    EXPECT_NEAR(circle._handleRect->AnchorMin().y, 0.7f * std::sqrt(0.5f), 1e-5f);
}

}
