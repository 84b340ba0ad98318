/*
 * Paints lists of flat shapes over the picture and compares single pixels with the colours
 * expected there. Paint shows the fixture's list for one frame and returns the drawn image,
 * whereas a plain Draw leaves the list out. The sample points lie just inside or outside the
 * computed edges, so a shape that is off by a few pixels fails. One list lives through a whole
 * test and keeps its shapes between calls of Paint.
 */
#include "PictureTest.h"

using namespace Engine;

namespace {

constexpr Color32 Red(255, 0, 0);
constexpr Color32 Green(0, 255, 0);
constexpr Color32 Blue(0, 0, 255);
constexpr Color32 White(255, 255, 255);
constexpr Color32 Black(0, 0, 0);

// A font of one glyph: a square of half its size, which stands on the base line.
class SquareFont final : public GlyphSource {
public:
    // Mutable because DrawGlyph is const but has to record each call.
    mutable std::vector<float> DrawnSizes;

    GlyphPicture DrawGlyph(unsigned, float pixelSize, float) const override {
        DrawnSizes.push_back(pixelSize);
        // The square is half as wide as the font size: 16 pixels at size 32. The value 255
        // throughout makes it solid.
        const int side = static_cast<int>(pixelSize / 2);
        return {side, side, 0, side, std::vector<std::uint8_t>(static_cast<std::size_t>(side * side), 255)};
    }
};

class DrawListPictureTest : public PictureTest {
protected:
    Image Paint(float pixelsPerUnit = 1) {
        // A list is shown for one frame only, so this has to be repeated before each Draw.
        Part<Graphics>().Show(List, pixelsPerUnit);
        return Draw();
    }

    const Ref<DrawList> List = Make<DrawList>();
};

}

TEST_F(DrawListPictureTest, PaintsInOrderOverTheWorld) {
    AddBox({0, 0, 20}, Plain(Blue), 30);
    List->AddRectangle({10, 10, 40, 40}, Red);
    List->AddRectangle({30, 30, 40, 40}, Green);
    const auto over = Make<DrawList>();
    over->AddRectangle({60, 60, 10, 10}, White);
    // Shown before the fixture's list but with order 5, so it must still end up on top.
    Part<Graphics>().Show(over, 1, 5);
    const Image image = Paint();
    EXPECT_THAT(At(image, {12, 12}), IsNear(Red));
    EXPECT_THAT(At(image, {9, 12}), IsNear(Blue));
    // Both rectangles cover this point, and the one added later wins.
    EXPECT_THAT(At(image, {40, 40}), IsNear(Green));
    EXPECT_THAT(At(image, {65, 65}), IsNear(White)) << "a higher order, though it came first";
    EXPECT_THAT(At(Draw(), {12, 12}), IsNear(Blue)) << "shown for one frame only";
}

TEST_F(DrawListPictureTest, NeedsNoCamera) {
    Camera->SetEnabled(false);
    List->AddRectangle({10, 10, 40, 40}, Red);
    EXPECT_THAT(At(Paint(), {12, 12}), IsNear(Red));
    // Without a camera and without the list nothing is painted, not even the picture before.
    EXPECT_THAT(At(Draw(), {12, 12}), IsNear(Black));
}

TEST_F(DrawListPictureTest, IsAlsoDrawnAfterTheScreenWasOpenedAgain) {
    List->AddRectangle({10, 10, 40, 40}, Red);
    Paint();
    // The same list was already painted on the earlier screen, and must not depend on anything
    // that belonged to it.
    Part<Graphics>().OpenOffscreen();
    EXPECT_THAT(At(Paint(), {12, 12}), IsNear(Red));
}

TEST_F(DrawListPictureTest, CutsOffWhatLiesOutsideTheClip) {
    List->SetClip(Rect{20, 20, 20, 20});
    List->AddRectangle({0, 0, 100, 100}, Red);
    // A clip holds for the shapes added after it. Lifting it leaves the red rectangle cut to 20 to
    // 40 and lets the green one appear at 100.
    List->SetClip(std::nullopt);
    List->AddRectangle({100, 0, 10, 10}, Green);
    const Image image = Paint();
    EXPECT_THAT(At(image, {21, 38}), IsNear(Red));
    EXPECT_THAT(At(image, {18, 30}), IsNear(Black));
    EXPECT_THAT(At(image, {30, 42}), IsNear(Black));
    EXPECT_THAT(At(image, {105, 5}), IsNear(Green));
}

TEST_F(DrawListPictureTest, KeepsTheEdgesOfSlicedSprites) {
    // A red frame, two pixels wide, around blue.
    Image pixels(8, 8, Red);
    for (int i = 0; i < 16; ++i)
        pixels.At(2 + i % 4, 2 + i / 4) = Blue;
    const auto texture = Make<Texture>(pixels);
    // Without point filtering, red and blue would blend where the frame meets the middle.
    texture->SetFilter(TextureFilter::Point);
    const Sprite sprite(texture, {0, 0, 8, 8}, Sprite::Center, 100, {2, 2, 2, 2});
    List->AddSlicedSprite({10, 10, 60, 40}, sprite, White, 3);
    const Image image = Paint();
    // The border of 2 pixels is drawn at scale 3, so the frame covers 10 to 16 on the left and 64
    // to 70 on the right.
    EXPECT_THAT(At(image, {14, 30}), IsNear(Red)) << "six pixels wide";
    EXPECT_THAT(At(image, {18, 30}), IsNear(Blue));
    EXPECT_THAT(At(image, {62, 30}), IsNear(Blue));
    EXPECT_THAT(At(image, {66, 30}), IsNear(Red));
    EXPECT_THAT(At(image, {40, 46}), IsNear(Red));
}

TEST_F(DrawListPictureTest, KeepsTheShapeOfTheCornersOfFlatSlicedSprites) {
    Image pixels(8, 8, Blue);
    // Puts a red square of 2 by 2 pixels into each corner: columns and rows 0 and 1 stay, while 2
    // and 3 move to 6 and 7.
    for (int i = 0; i < 16; ++i)
        pixels.At(i % 4 + (i % 4 < 2 ? 0 : 4), i / 4 + (i / 4 < 2 ? 0 : 4)) = Red;
    const auto texture = Make<Texture>(pixels);
    texture->SetFilter(TextureFilter::Point);
    const Sprite sprite(texture, {0, 0, 8, 8}, Sprite::Center, 100, {2, 2, 2, 2});
    // Each corner has room for half its height.
    List->AddSlicedSprite({10, 10, 60, 8}, sprite, White, 4);
    const Image image = Paint();
    EXPECT_THAT(At(image, {12, 12}), IsNear(Red));
    // At scale 4 a corner would be 8 high, but only 8 / 2 = 4 fit. Its width shrinks along to 4,
    // so red ends at 14. With the full width this point would be red.
    EXPECT_THAT(At(image, {15, 12}), IsNear(Blue));
    EXPECT_THAT(At(image, {64, 16}), IsNear(Blue));
    EXPECT_THAT(At(image, {67, 16}), IsNear(Red));
}

TEST_F(DrawListPictureTest, DrawsGlyphsForTheSizeAtWhichTheyAreSeen) {
    const auto font = Make<SquareFont>();
    const std::array<DrawList::Glyph, 2> glyphs{{{1, {10, 10}}, {1, {30, 10}}}};
    List->AddGlyphs(font, glyphs, 16, Red);
    // Size 16 at 2 pixels per unit asks the font for 32. The square is then 16 pixels wide and
    // covers 20 to 36, and the second glyph starts at 60.
    Image image = Paint(2);
    EXPECT_THAT(At(image, {21, 21}), IsNear(Red));
    EXPECT_THAT(At(image, {34, 34}), IsNear(Red));
    EXPECT_THAT(At(image, {37, 30}), IsNear(Black));
    EXPECT_THAT(At(image, {61, 21}), IsNear(Red));
    // Both glyphs are the same character, so one picture serves for the two.
    EXPECT_THAT(font->DrawnSizes, testing::ElementsAre(32)) << "once, and not stretched";
    // At the smaller scale the glyph is drawn anew at size 16, so it covers 10 to 18.
    image = Paint(1);
    EXPECT_THAT(At(image, {11, 11}), IsNear(Red));
    EXPECT_THAT(At(image, {20, 11}), IsNear(Black));
    EXPECT_EQ(font->DrawnSizes.back(), 16);
}

TEST_F(DrawListPictureTest, UsesMaterialsOfItsOwn) {
    using enum ShaderPropertyType;
    // A bar that fills from the left.
    const auto shader = Make<Shader>("Bar", ShaderKind::Screen,
        std::vector<std::pair<std::string, ShaderPropertyType>>{{"_MainTex", Texture}, {"_Slider", Float}},
        "if (s.Coordinates.x > _Slider) s.Color = vec4(0, 0, 1, 1);");
    const auto material = Make<Material>(shader);
    material->SetFloat(ShaderPropertyId("_Slider"), 0.25f);
    List->SetMaterial(material);
    List->AddRectangle({0, 0, 100, 10}, Red);
    Image image = Paint();
    // The bar is 100 wide, so at 0.25 it changes colour at 25, between the two points.
    EXPECT_THAT(At(image, {20, 5}), IsNear(Red));
    EXPECT_THAT(At(image, {30, 5}), IsNear(Blue));
    // Only the material changes and the list is not rebuilt, so the value must be read when the
    // list is painted.
    material->SetFloat(ShaderPropertyId("_Slider"), 0.5f);
    image = Paint();
    EXPECT_THAT(At(image, {30, 5}), IsNear(Red));
}

TEST_F(DrawListPictureTest, RefusesIndicesThatNameNoVertex) {
    const std::array<DrawList::Vertex, 3> vertices{};
    // Three vertices allow the indices 0 to 2, so 3 is the first that is out of range.
    const std::array<std::uint32_t, 3> indices{0, 1, 3};
    EXPECT_THROW(List->AddTriangles(vertices, indices), ArgumentOutOfRangeError);
}
