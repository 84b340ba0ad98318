#include "content/toolkit/Signs.h"

#include "content/toolkit/Look.h"
#include "content/toolkit/Pictures.h"
#include "engine/core/Runtime.h"
#include "things/colorpicker/HSVUtil.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::UI::ColorPicker::HSVUtil;

namespace {

constexpr int Side = 384;
// Inner radius of the hue ring, as a share of its outer radius.
constexpr float RingBegin = 0.78f;

// Draws a ring, or a disc if `begin` is negative: from the inner radius `begin` to 1. `colorAt` gives the
// colour of a point between -1 and 1, with +y up.
template <std::invocable<const Vector2&> ColorAt>
Ref<Sprite> DrawRound(float begin, const ColorAt& colorAt) {
    constexpr float Half = Side / 2.0f;
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const Vector2 place = (Vector2(x, Side - 1 - y) + 0.5f) / Half - 1.0f;
            const float distance = glm::length(place);
            const float cover = Clamp01((1 - distance) * Half) * Clamp01((distance - begin) * Half + 1);
            const Color color = colorAt(place);
            image.At(x, y) = color.WithAlpha(color.A * cover);
        }
    }
    return ToSprite(std::move(image));
}

Color HueAt(const Vector2& place) {
    const float turns = std::atan2(place.x, place.y) / (2 * std::numbers::pi_v<float>);
    return HSVUtil::ConvertHsvToRgb(360 * (turns < 0 ? turns + 1 : turns), 1, 1, 1);
}

// The colour wheel shows a disc of the full hue below this picture. A colour is (white * (1 - saturation) +
// hue * saturation) * value: this returns its white part, with an alpha that lets the hue through.
Color ShadeAt(const Vector2& place) {
    // The slider's values go from 0 to 1 over this length.
    constexpr float Square = 1.41421356f;
    const Vector2 shade = glm::clamp((place + 1.0f) / Square, Vector2(0), Vector2(1));
    const float hue = shade.x * shade.y;
    const float white = hue < 1 ? (1 - shade.x) * shade.y / (1 - hue) : 0;
    return {white, white, white, 1 - hue};
}

float CoverOf(float distanceInside) {
    return Clamp01(distanceInside * Side / 2 + 0.5f);
}

// Signed distance from the outline of a house, a roof on a wall: positive inside.
float InsideHouse(const Vector2& place) {
    const float side = std::abs(place.x);
    const float roof = std::min(place.y, (0.82f - 0.92f * side - place.y) / 1.36f);
    const float wall = std::min({0.58f - side, place.y + 0.72f, 0.1f - place.y});
    return std::max(roof, wall);
}

Color HouseAt(const Vector2& place) {
    const float door = std::min(0.16f - std::abs(place.x), -0.18f - place.y);
    return Color(Ink).WithAlpha(CoverOf(std::min(InsideHouse(place), -door)));
}

Color RimmedHouseAt(const Vector2& place) {
    constexpr float RimWidth = 0.1f;
    const float inside = InsideHouse(place);
    return Lerp(Color(Ink), Color::White, CoverOf(inside - RimWidth)).WithAlpha(CoverOf(inside));
}

// An open eye: where two discs overlap, with a light iris around the pupil.
Color EyeAt(const Vector2& place) {
    constexpr float Radius = 0.97f;
    constexpr float Offset = 0.47f;
    const float lids = Radius - glm::length(Vector2(place.x, std::abs(place.y) + Offset));
    const float distance = glm::length(place);
    const float iris = std::min(0.34f - distance, distance - 0.18f);
    return Color(Ink).WithAlpha(CoverOf(std::min(lids, -iris)));
}

struct Signs {
    const Ref<Sprite> Padlock = ToSprite(DrawIcon(std::array<RoundedRectangle, 4>{
        {{{0, 0.2f}, {0.4f, 0.5f}, 0.4f, Ink}, {{0, 0.2f}, {0.24f, 0.34f}, 0.24f, Paper},
            {{0, -0.26f}, {0.56f, 0.44f}, 0.12f, Ink}, {{0, -0.24f}, {0.1f, 0.16f}, 0.1f, Paper}}}));
    const Ref<Sprite> Colors =
        ToSprite(DrawIcon(std::array<RoundedRectangle, 3>{{{{0, 0.36f}, {0.42f, 0.42f}, 0.42f, {226, 92, 78}},
            {{-0.4f, -0.32f}, {0.42f, 0.42f}, 0.42f, {92, 168, 104}},
            {{0.4f, -0.32f}, {0.42f, 0.42f}, 0.42f, {76, 132, 204}}}}));
    const Ref<Sprite> Car = ToSprite(DrawIcon(std::array<RoundedRectangle, 8>{
        {{{-0.04f, 0.24f}, {0.52f, 0.36f}, 0.24f, Ink}, {{-0.28f, 0.26f}, {0.17f, 0.2f}, 0.1f, Paper},
            {{0.2f, 0.26f}, {0.17f, 0.2f}, 0.1f, Paper}, {{0, -0.12f}, {0.9f, 0.28f}, 0.18f, Ink},
            {{-0.46f, -0.4f}, {0.3f, 0.3f}, 0.3f, Paper}, {{0.46f, -0.4f}, {0.3f, 0.3f}, 0.3f, Paper},
            {{-0.46f, -0.4f}, {0.2f, 0.2f}, 0.2f, Ink}, {{0.46f, -0.4f}, {0.2f, 0.2f}, 0.2f, Ink}}}));
    const Ref<Sprite> House = DrawRound(-1, HouseAt);
    const Ref<Sprite> Person = ToSprite(DrawIcon(std::array<RoundedRectangle, 2>{
        {{{0, 0.4f}, {0.42f, 0.42f}, 0.42f, Ink}, {{0, -0.56f}, {0.7f, 0.42f}, 0.4f, Ink}}}));
    const Ref<Sprite> Eye = DrawRound(-1, EyeAt);
    const Ref<Sprite> RimmedHouse = DrawRound(-1, RimmedHouseAt);
    const Ref<Sprite> Thumb = DrawRound(0.95f, [](const Vector2&) { return Color::White; });
    const Ref<Sprite> Ring = DrawRound(RingBegin, HueAt);
    const Ref<Sprite> Shades = DrawRound(-1, ShadeAt);
};

// Apart from the other signs, as it is seen before them.
struct Waiting {
    const Ref<Sprite> Ring = DrawRound(0.67f, [](const Vector2&) { return Color::White; });
};

}

Ref<Sprite> PadlockSign() {
    return Part<Signs>().Padlock;
}

Ref<Sprite> ColorsSign() {
    return Part<Signs>().Colors;
}

Ref<Sprite> CarSign() {
    return Part<Signs>().Car;
}

Ref<Sprite> HouseSign() {
    return Part<Signs>().House;
}

Ref<Sprite> PersonSign() {
    return Part<Signs>().Person;
}

Ref<Sprite> EyeSign() {
    return Part<Signs>().Eye;
}

Ref<Sprite> RimmedHouseSign() {
    return Part<Signs>().RimmedHouse;
}

Ref<Sprite> ThumbRing() {
    return Part<Signs>().Thumb;
}

Ref<Sprite> WaitingRing() {
    return Part<Waiting>().Ring;
}

Ref<Sprite> HueRing() {
    return Part<Signs>().Ring;
}

Ref<Sprite> ShadeDisc() {
    return Part<Signs>().Shades;
}

}
