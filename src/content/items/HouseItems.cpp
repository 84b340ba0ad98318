#include "content/items/HouseItems.h"

#include "content/houses/Houses.h"
#include "content/items/Pictures.h"
#include "content/Shapes.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::Houses::TerrainType;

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

}

void BuildCottageItem(HouseItem& item) {
    Configure(item, 1, "HouseCottage", "Cottage", Color32(244, 222, 178), {TerrainType::Grass});
    item._addressableIcon = {DrawCottage, ToSprite};
    item.ObjectTemplate = {BuildCottage};
}

void BuildHouseItems(ItemSystem::ListOfItems& list) {
    for (HouseItem* const item : {&AssetOf(BuildCottageItem)})
        list.Items.emplace_back(item);
}

}
