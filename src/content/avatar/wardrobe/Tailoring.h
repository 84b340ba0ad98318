#pragma once

#include "content/avatar/Body.h"

// How clothes are made: the surface of a shape somewhat thicker than the body, cut where the cloth ends.
namespace Content::Avatar {

// Colours that go together.
namespace Dye {
inline constexpr Engine::Color Cream(0.96f, 0.93f, 0.86f);
inline constexpr Engine::Color Ink(0.2f, 0.21f, 0.29f);
inline constexpr Engine::Color Coral(0.91f, 0.45f, 0.36f);
inline constexpr Engine::Color Mustard(0.93f, 0.7f, 0.3f);
inline constexpr Engine::Color Teal(0.24f, 0.57f, 0.58f);
inline constexpr Engine::Color Sky(0.5f, 0.71f, 0.86f);
inline constexpr Engine::Color Leaf(0.46f, 0.63f, 0.42f);
inline constexpr Engine::Color Plum(0.5f, 0.34f, 0.52f);
inline constexpr Engine::Color Denim(0.33f, 0.43f, 0.6f);
inline constexpr Engine::Color Brick(0.7f, 0.33f, 0.28f);
inline constexpr Engine::Color Sand(0.84f, 0.75f, 0.6f);
inline constexpr Engine::Color Cocoa(0.45f, 0.31f, 0.24f);
inline constexpr Engine::Color Rose(0.94f, 0.69f, 0.67f);
inline constexpr Engine::Color Steel(0.66f, 0.69f, 0.74f);
}

// The finest detail of most clothes.
inline constexpr float ClothSize = 0.034f;
inline constexpr float HemThickness = 0.02f;

// A garment in one colour: the shape's surface where the second field is negative, with hems around it.
Sculpting::Form Sew(const Sculpting::Field& shape, const Sculpting::Field& extent, const Engine::Bounds& box,
    const Engine::Color& color, float size = ClothSize);

// The trunk and the arms as far as the sleeves go, with cloth of this thickness, from the waist at this
// height up to the neck.
struct Shirt {
    float Thickness = 0.03f;
    float Sleeves = 0.25f;
    float Hem = 0.9f;
    // How much wider the sleeves and the hem are.
    float SleeveWidth = 0.008f;
    float HemWidth = 0.01f;
    float Neckline = 0.105f;
};

Sculpting::Form Sew(const Shirt& shirt, const Engine::Color& color);

// Regions that such a shirt hides.
std::vector<std::string> HiddenBy(const Shirt& shirt);

// The hips and the legs down to this height.
struct Trousers {
    float Thickness = 0.026f;
    float Hem = 0.01f;
    float Waist = 1.04f;
    // How much wider each leg is at its end, and how that begins at the hips.
    float HemWidth = 0.01f;
};

Sculpting::Form Sew(const Trousers& trousers, const Engine::Color& color);
std::vector<std::string> HiddenBy(const Trousers& trousers);

// A slice of a shape between two heights: belts, cuffs and seams.
Sculpting::Field Between(float low, float high);

}
