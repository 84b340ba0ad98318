#pragma once

#include "content/avatar/Body.h"

// Tools for making clothes. A garment is the body's surface, grown by the thickness of the cloth and cut off
// where the garment ends.
namespace Content::Avatar {

// The palette for clothes.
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

// Grid size with which most clothes are polygonized.
inline constexpr float ClothSize = 0.034f;
inline constexpr float HemThickness = 0.02f;

// Makes a garment in one colour from the part of the shape's surface that lies inside `extent`, with hems
// along its edges. `size` is the size of the smallest details.
Sculpting::SculptedMesh Sew(const Sculpting::Field& shape, const Sculpting::Field& extent,
    const Engine::Bounds& box, const Engine::Color& color, float size = ClothSize);

// Adds a darker inner side, for garments that one can look into. With an extent, only the part inside it is
// lined.
Sculpting::SculptedMesh Lined(
    const Sculpting::SculptedMesh& garment, const Sculpting::Field& extent = nullptr);

// Lets the part below the hips swing with both thighs as one cloth, which would otherwise tear between the
// legs.
Sculpting::SculptedMesh Hanging(Sculpting::SculptedMesh garment);

// The cut of a shirt. Sleeves is their length from the shoulder, Hem the height at which the shirt ends
// below.
struct Shirt {
    float Thickness = 0.03f;
    float Sleeves = 0.25f;
    float Hem = 0.9f;
    // How much wider the sleeves and the shirt get towards their ends.
    float SleeveWidth = 0.008f;
    float HemWidth = 0.01f;
    float Neckline = 0.105f;
};

Sculpting::SculptedMesh Sew(const Shirt& shirt, const Engine::Color& color);

// The body regions that such a shirt hides.
std::vector<std::string> HiddenBy(const Shirt& shirt);

// The cut of trousers: from the waist down to the hem, both given as heights.
struct Trousers {
    float Thickness = 0.026f;
    float Hem = 0.01f;
    float Waist = 1.04f;
    // How much wider the legs get from the hips to the hem.
    float HemWidth = 0.01f;
};

Sculpting::SculptedMesh Sew(const Trousers& trousers, const Engine::Color& color);
std::vector<std::string> HiddenBy(const Trousers& trousers);

// The space between two heights, for cutting belts, cuffs and seams out of a shape.
Sculpting::Field HeightSlice(float low, float high);

}
