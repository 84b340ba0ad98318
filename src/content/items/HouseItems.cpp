#include "content/items/HouseItems.h"

#include "content/houses/Houses.h"
#include "content/items/Pictures.h"
#include "content/items/Tags.h"
#include "content/Shapes.h"
#include "world/tags/TagId.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::Houses::TerrainType;
namespace TagId = TagSystem::TagId;

namespace {

void Configure(HouseItem& item, int id, const char* key, const char* name, const Color32& color,
    std::vector<TerrainType> terrains) {
    item._id = id;
    item._nameLocalizationKey = {key, name};
    item.DefaultColor = color;
    item.ValidTerrains = std::move(terrains);
}

// A roof that narrows in steps from one height to another.
void AddRoof(std::vector<Blot>& blots, const Color32& color, float from, float to, float foot, float top) {
    constexpr int Steps = 16;
    const float step = (to - from) / Steps;
    for (int i = 0; i < Steps; ++i) {
        const float share = (static_cast<float>(i) + 0.5f) / Steps;
        blots.push_back({{0, from + step * (static_cast<float>(i) + 0.5f)},
            {Lerp(foot, top, share), step * 0.75f}, step * 0.4f, color});
    }
}

void AddWindow(std::vector<Blot>& blots, const Vector2& center, const Vector2& half) {
    blots.push_back({center, half + Vector2(0.035f), 0.03f, White});
    blots.push_back({center, half, 0.01f, Glass});
}

Image DrawCottage() {
    std::vector<Blot> blots{{{0.42f, 0.62f}, {0.09f, 0.24f}, 0.02f, {176, 104, 84}},
        {{0, -0.42f}, {0.66f, 0.42f}, 0.04f, {244, 222, 178}}};
    AddRoof(blots, {172, 96, 82}, -0.08f, 0.72f, 0.86f, 0.2f);
    blots.push_back({{-0.3f, -0.52f}, {0.14f, 0.32f}, 0.03f, Wood});
    AddWindow(blots, {0.26f, -0.4f}, {0.2f, 0.15f});
    return Draw(blots);
}

Image DrawBeachHouse() {
    std::vector<Blot> blots;
    for (const float x : {-0.56f, 0.0f, 0.56f})
        blots.push_back({{x, -0.66f}, {0.05f, 0.2f}, 0.02f, {206, 180, 146}});
    blots.push_back({{0, -0.16f}, {0.64f, 0.32f}, 0.03f, {176, 214, 212}});
    blots.push_back({{0, -0.48f}, {0.78f, 0.05f}, 0.03f, {206, 180, 146}});
    AddRoof(blots, {124, 148, 158}, 0.1f, 0.62f, 0.84f, 0.06f);
    blots.push_back({{0.26f, -0.2f}, {0.13f, 0.26f}, 0.03f, {236, 132, 102}});
    AddWindow(blots, {-0.24f, -0.12f}, {0.22f, 0.15f});
    return Draw(blots);
}

Image DrawTownHouse() {
    std::vector<Blot> blots{{{0, -0.2f}, {0.42f, 0.68f}, 0.02f, {206, 122, 104}}};
    float half = 0.45f;
    for (const float y : {0.5f, 0.62f, 0.74f, 0.86f}) {
        blots.push_back({{0, y - 0.03f}, {half - 0.03f, 0.07f}, 0.01f, {206, 122, 104}});
        blots.push_back({{0, y + 0.03f}, {half, 0.025f}, 0.01f, White});
        half -= 0.11f;
    }
    for (const float x : {-0.22f, 0.0f, 0.22f})
        AddWindow(blots, {x, 0.14f}, {0.06f, 0.16f});
    blots.push_back({{0, -0.2f}, {0.45f, 0.03f}, 0.01f, White});
    blots.push_back({{-0.2f, -0.6f}, {0.11f, 0.28f}, 0.02f, {64, 98, 118}});
    AddWindow(blots, {0.16f, -0.54f}, {0.17f, 0.14f});
    return Draw(blots);
}

Image DrawVilla() {
    std::vector<Blot> blots{{{0, -0.42f}, {0.8f, 0.36f}, 0.02f, {246, 216, 196}}};
    AddRoof(blots, {196, 118, 84}, -0.08f, 0.4f, 0.94f, 0.5f);
    blots.push_back({{0, -0.46f}, {0.1f, 0.3f}, 0.03f, {122, 78, 60}});
    for (const float x : {-0.56f, 0.56f})
        AddWindow(blots, {x, -0.4f}, {0.1f, 0.18f});
    AddRoof(blots, White, -0.08f, 0.2f, 0.36f, 0.03f);
    for (const float x : {-0.27f, -0.15f, 0.15f, 0.27f})
        blots.push_back({{x, -0.42f}, {0.03f, 0.36f}, 0.02f, White});
    return Draw(blots);
}

}

void BuildCottageItem(HouseItem& item) {
    Configure(item, 1, "HouseCottage", "Cottage", Color32(244, 222, 178), {TerrainType::Grass});
    item._addressableIcon = {DrawCottage, ToSprite};
    item.ObjectTemplate = {BuildCottage};
}

void BuildBeachHouseItem(HouseItem& item) {
    Configure(item, 2, "HouseBeach", "Beach house", Color32(176, 214, 212), {TerrainType::Sand});
    item._addressableIcon = {DrawBeachHouse, ToSprite};
    item.ObjectTemplate = {BuildBeachHouse};
}

void BuildTownHouseItem(HouseItem& item) {
    Configure(item, 3, "HouseTown", "Town house", Color32(206, 122, 104), {TerrainType::HighCity});
    item._addressableIcon = {DrawTownHouse, ToSprite};
    item.ObjectTemplate = {BuildTownHouse};
}

void BuildVillaItem(HouseItem& item) {
    Configure(item, 4, "HouseVilla", "Villa", Color32(246, 216, 196),
        {TerrainType::Grass, TerrainType::Sand, TerrainType::HighCity});
    item._addressableIcon = {DrawVilla, ToSprite};
    item.ObjectTemplate = {BuildVilla};
    AddTag(item, TagId::StorePack);
}

void BuildHouseItems(ItemSystem::ListOfItems& list) {
    for (HouseItem* const item : {&AssetOf(BuildCottageItem), &AssetOf(BuildBeachHouseItem),
             &AssetOf(BuildTownHouseItem), &AssetOf(BuildVillaItem)})
        list.Items.emplace_back(item);
}

}
