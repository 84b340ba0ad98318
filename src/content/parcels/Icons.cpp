#include "content/parcels/Icons.h"

#include "content/toolkit/Look.h"
#include "content/toolkit/Pictures.h"
#include "engine/core/Runtime.h"

namespace Content::Parcels {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Delivery::BuildingType;

namespace {

constexpr Color32 Brass(226, 174, 70);
constexpr Color32 Night(112, 86, 150);
constexpr Color32 Cardboard(206, 160, 110);

// A cup with steam.
Ref<Sprite> DrawCafe() {
    return ToSprite(DrawIcon(std::array<RoundedRectangle, 6>{
        {{{0.46f, -0.12f}, {0.27f, 0.25f}, 0.22f, Clay}, {{0.46f, -0.12f}, {0.14f, 0.12f}, 0.12f, Paper},
            {{-0.06f, -0.18f}, {0.48f, 0.4f}, 0.2f, Clay}, {{-0.06f, -0.74f}, {0.66f, 0.07f}, 0.06f, Ink},
            {{-0.24f, 0.5f}, {0.06f, 0.2f}, 0.06f, Faded}, {{0.1f, 0.56f}, {0.06f, 0.2f}, 0.06f, Faded}}}));
}

// A counter under a striped roof.
Ref<Sprite> DrawMarket() {
    std::vector<RoundedRectangle> shapes{{{-0.6f, -0.2f}, {0.05f, 0.6f}, 0.03f, Ink},
        {{0.6f, -0.2f}, {0.05f, 0.6f}, 0.03f, Ink}, {{0, -0.44f}, {0.68f, 0.3f}, 0.06f, Leaf},
        {{0, -0.16f}, {0.78f, 0.07f}, 0.05f, Ink}};
    for (int i = 0; i < 5; ++i) {
        const float x = -0.64f + 0.32f * static_cast<float>(i);
        shapes.push_back({{x, 0.44f}, {0.161f, 0.28f}, 0.08f, i % 2 == 0 ? Clay : Hollow});
    }
    return ToSprite(DrawIcon(shapes));
}

// Columns under a gable.
Ref<Sprite> DrawBank() {
    std::vector<RoundedRectangle> shapes{
        {{0, -0.72f}, {0.8f, 0.09f}, 0.04f, Ink}, {{0, 0.2f}, {0.78f, 0.08f}, 0.03f, Ink}};
    for (const float x : {-0.54f, 0.0f, 0.54f})
        shapes.push_back({{x, -0.24f}, {0.12f, 0.4f}, 0.04f, Brass});
    constexpr int Rows = 16;
    for (int i = 0; i < Rows; ++i) {
        const float up = static_cast<float>(i) / Rows;
        shapes.push_back({{0, 0.29f + 0.46f * up}, {0.76f * (1 - up), 0.03f}, 0.02f, Ink});
    }
    shapes.push_back({{0, 0.42f}, Vector2(0.1f), 0.1f, Brass});
    return ToSprite(DrawIcon(shapes));
}

// Two musical notes.
Ref<Sprite> DrawClub() {
    return ToSprite(DrawIcon(std::array<RoundedRectangle, 5>{{{{-0.4f, -0.5f}, {0.28f, 0.22f}, 0.22f, Night},
        {{0.44f, -0.36f}, {0.28f, 0.22f}, 0.22f, Night}, {{-0.18f, 0.06f}, {0.06f, 0.6f}, 0.03f, Night},
        {{0.66f, 0.14f}, {0.06f, 0.54f}, 0.03f, Night}, {{0.24f, 0.62f}, {0.48f, 0.12f}, 0.05f, Night}}}));
}

Ref<Sprite> DrawLighthouse() {
    std::vector<RoundedRectangle> shapes{{{0, -0.82f}, {0.6f, 0.08f}, 0.07f, Ink}};
    for (int i = 0; i < 4; ++i) {
        const auto number = static_cast<float>(i);
        shapes.push_back({{0, -0.6f + 0.28f * number}, {0.36f - 0.04f * number, 0.145f}, 0.02f,
            i % 2 == 0 ? Clay : Hollow});
    }
    for (const RoundedRectangle& part : {RoundedRectangle{{0, 0.42f}, {0.36f, 0.05f}, 0.03f, Ink},
             {{0, 0.56f}, {0.17f, 0.12f}, 0.03f, Brass}, {{0, 0.74f}, {0.24f, 0.07f}, 0.06f, Clay},
             {{-0.6f, 0.56f}, {0.2f, 0.05f}, 0.04f, Brass}, {{0.6f, 0.56f}, {0.2f, 0.05f}, 0.04f, Brass}})
        shapes.push_back(part);
    return ToSprite(DrawIcon(shapes));
}

struct Icons {
    const std::map<BuildingType, Ref<Sprite>> ByBuilding{{BuildingType::CoffeeShop, DrawCafe()},
        {BuildingType::Market, DrawMarket()}, {BuildingType::Bank, DrawBank()},
        {BuildingType::NightClub, DrawClub()}, {BuildingType::Lighthouse, DrawLighthouse()}};
    const Ref<Sprite> Parcel = ToSprite(DrawIcon(std::array<RoundedRectangle, 4>{
        {{{0, -0.1f}, {0.72f, 0.6f}, 0.1f, Cardboard}, {{0, 0.4f}, {0.78f, 0.16f}, 0.06f, {188, 142, 94}},
            {{0, -0.08f}, {0.11f, 0.64f}, 0.02f, Clay}, {{0, 0.64f}, {0.2f, 0.09f}, 0.08f, Clay}}}));
};

}

Ref<Sprite> IconOf(BuildingType building) {
    return Part<Icons>().ByBuilding.at(building);
}

Ref<Sprite> ParcelIcon() {
    return Part<Icons>().Parcel;
}

}
