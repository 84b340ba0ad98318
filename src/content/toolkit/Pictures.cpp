#include "content/toolkit/Pictures.h"

namespace Content {

using namespace Engine;

namespace {

constexpr int Side = 96;

// The share of the pixel around the point that the rectangle covers.
float Cover(const RoundedRectangle& shape, const Vector2& point) {
    const Vector2 beyond = glm::abs(point - shape.Center) - shape.HalfSize + shape.Radius;
    const float distance = glm::length(glm::max(beyond, Vector2(0))) +
                           std::min(std::max(beyond.x, beyond.y), 0.0f) - shape.Radius;
    return std::clamp(0.5f - distance * Side / 2, 0.0f, 1.0f);
}

}

Image DrawIcon(std::span<const RoundedRectangle> shapes) {
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const Vector2 point = Vector2(2 * x + 1 - Side, Side - 2 * y - 1) / static_cast<float>(Side);
            // Transparent pixels have the colour of the first shape, which avoids dark fringes when the
            // picture is scaled.
            Color pixel = shapes.empty() ? Color::Clear : Color(shapes.front().Color).WithAlpha(0);
            for (const RoundedRectangle& shape : shapes) {
                const float cover = Cover(shape, point);
                // On a transparent pixel, there is no colour to mix with.
                const Color mixed = Lerp(pixel, shape.Color, pixel.A > 0 ? cover : 1);
                pixel = cover > 0 ? mixed.WithAlpha(std::max(pixel.A, cover)) : pixel;
            }
            image.At(x, y) = pixel;
        }
    }
    return image;
}

Image DrawArrow(const Color32& color, const Color32& rim) {
    constexpr float RimWidth = 0.16f;
    const Vector2 side = Normalized(Vector2(2, 1));
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const Vector2 point = Vector2(2 * x + 1 - Side, Side - 2 * y - 1) / static_cast<float>(Side);
            // Distance of the point inside the nearest edge: one of the two sides, or the notch below.
            const Vector2 half(std::abs(point.x), point.y);
            const float inside = std::min(glm::dot(Vector2(0, 0.95f) - half, side),
                glm::dot(half - Vector2(0, -0.5f), Normalized(Vector2(0.4f, 1))));
            const auto cover = [](float distance) { return Clamp01(0.5f + distance * Side / 2); };
            image.At(x, y) = Lerp(rim, color, cover(inside - RimWidth)).WithAlpha(cover(inside));
        }
    }
    return image;
}

Ref<Sprite> ToSprite(Image image) {
    return Make<Sprite>(Make<Texture>(std::move(image)));
}

}
