#include "content/hud/HuntIcons.h"

#include "content/toolkit/Look.h"
#include "content/toolkit/Pictures.h"
#include "engine/core/Runtime.h"

namespace Content {

using namespace Engine;

namespace {

constexpr int Side = 96;
constexpr Color32 Water(72, 156, 204);
constexpr Color32 Rose(222, 92, 104);
constexpr Color32 Lemon(240, 184, 64);
constexpr Color32 Skin(152, 190, 136);
constexpr Color32 Cheek(206, 166, 140);
constexpr Color32 Pyjamas(112, 132, 196);

// Draws a shape in one colour. `isInside` tells for each point, from -1 to 1 with +y up, whether the shape
// contains it.
template <std::predicate<const Vector2&> Shape>
Ref<Sprite> DrawShape(const Color32& color, const Shape& isInside) {
    constexpr int Samples = 4;
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            int count = 0;
            for (int i = 0; i < Samples * Samples; ++i) {
                const Vector2 sample =
                    (Vector2(i % Samples, i / Samples) + 0.5f) / static_cast<float>(Samples);
                const Vector2 place = (Vector2(x, y) + sample) * (2.0f / Side) - 1.0f;
                count += isInside({place.x, -place.y}) ? 1 : 0;
            }
            image.At(x, y) = Color(color).WithAlpha(static_cast<float>(count) / (Samples * Samples));
        }
    }
    return ToSprite(std::move(image));
}

bool IsInDrop(const Vector2& place) {
    constexpr float Radius = 0.6f;
    constexpr float Middle = -0.3f;
    constexpr float Tip = 0.95f;
    const float side = std::abs(place.x);
    if (glm::length(place - Vector2(0, Middle)) < Radius)
        return true;
    // The sides curve inwards towards the tip.
    const float up = (Tip - place.y) / (Tip - Middle);
    return place.y > Middle && up > 0 && side < Radius * std::pow(up, 1.25f);
}

bool IsInHeart(const Vector2& place) {
    const float x = place.x * 1.28f;
    const float y = place.y * 1.28f + 0.12f;
    const float round = x * x + y * y - 1;
    return round * round * round < x * x * y * y * y;
}

bool IsInUmbrella(const Vector2& place) {
    const float side = std::abs(place.x);
    const float fold = 0.1f * std::abs(std::cos(place.x * 5.1f));
    const bool isCanopy = place.y > -0.05f + fold && glm::length(place - Vector2(0, -0.05f)) < 0.9f;
    const bool isStick = side < 0.06f && place.y > -0.68f && place.y < 0.95f;
    const float hook = glm::length(place - Vector2(0.16f, -0.68f));
    return isCanopy || isStick || (place.y <= -0.68f && hook > 0.1f && hook < 0.22f);
}

std::vector<RoundedRectangle> SleepingFace() {
    return {{{0, -0.08f}, {0.8f, 0.78f}, 0.76f, Skin}, {{-0.32f, 0}, {0.2f, 0.05f}, 0.05f, Ink},
        {{0.32f, 0}, {0.2f, 0.05f}, 0.05f, Ink}, {{-0.48f, -0.26f}, {0.13f, 0.09f}, 0.09f, Cheek},
        {{0.48f, -0.26f}, {0.13f, 0.09f}, 0.09f, Cheek}, {{0, -0.42f}, {0.12f, 0.14f}, 0.12f, Ink}};
}

// A sleeping face with a nightcap, whose tip hangs to one side.
std::vector<RoundedRectangle> NightcappedFace() {
    std::vector<RoundedRectangle> shapes = SleepingFace();
    for (RoundedRectangle& shape : shapes) {
        shape.Center = shape.Center * 0.8f - Vector2(0, 0.18f);
        shape.HalfSize *= 0.8f;
        shape.Radius *= 0.8f;
    }
    constexpr int Rows = 14;
    for (int i = 0; i < Rows; ++i) {
        const float up = static_cast<float>(i) / (Rows - 1);
        shapes.push_back({{0.5f * up * up, 0.2f + 0.62f * up}, {0.56f - 0.42f * up, 0.08f}, 0.07f, Pyjamas});
    }
    shapes.push_back({{0, 0.2f}, {0.64f, 0.12f}, 0.12f, Paper});
    shapes.push_back({{0.62f, 0.72f}, {0.18f, 0.18f}, 0.18f, Paper});
    return shapes;
}

Ref<Sprite> DrawVignette() {
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const Vector2 place = (Vector2(x, y) + 0.5f) * (2.0f / Side) - 1.0f;
            const float out = Clamp01((glm::length(place) - 0.62f) / 0.7f);
            image.At(x, y) = Color::White.WithAlpha(out * out * (3 - 2 * out));
        }
    }
    return ToSprite(std::move(image));
}

struct Icons {
    const Ref<Sprite> Drop = DrawShape(Water, IsInDrop);
    const Ref<Sprite> WhiteDrop = DrawShape(Paper, IsInDrop);
    const Ref<Sprite> Heart = DrawShape(Rose, IsInHeart);
    const Ref<Sprite> Umbrella = DrawShape(Lemon, IsInUmbrella);
    const Ref<Sprite> Sleepwalker = ToSprite(DrawIcon(SleepingFace()));
    const Ref<Sprite> BigSleepwalker = ToSprite(DrawIcon(NightcappedFace()));
    const Ref<Sprite> Pillow = ToSprite(DrawIcon(std::array<RoundedRectangle, 4>{
        {{{0, 0}, {0.92f, 0.62f}, 0.3f, Pyjamas}, {{0, 0.02f}, {0.82f, 0.52f}, 0.26f, {214, 222, 246}},
            {{-0.2f, 0.08f}, {0.3f, 0.05f}, 0.05f, Pyjamas},
            {{0.28f, -0.14f}, {0.24f, 0.05f}, 0.05f, Pyjamas}}}));
    const Ref<Sprite> Edges = DrawVignette();
};

}

Ref<Sprite> DropIcon() {
    return Part<Icons>().Drop;
}

Ref<Sprite> WhiteDropIcon() {
    return Part<Icons>().WhiteDrop;
}

Ref<Sprite> HeartIcon() {
    return Part<Icons>().Heart;
}

Ref<Sprite> UmbrellaIcon() {
    return Part<Icons>().Umbrella;
}

Ref<Sprite> SleepwalkerIcon() {
    return Part<Icons>().Sleepwalker;
}

Ref<Sprite> BigSleepwalkerIcon() {
    return Part<Icons>().BigSleepwalker;
}

Ref<Sprite> PillowIcon() {
    return Part<Icons>().Pillow;
}

Ref<Sprite> Vignette() {
    return Part<Icons>().Edges;
}

}
