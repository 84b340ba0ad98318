#include "content/items/HouseItems.h"

#include "content/houses/Houses.h"
#include "content/items/Tags.h"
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

}

void BuildCottageItem(HouseItem& item) {
    Configure(item, 1, "HouseCottage", "Cottage", Color32(244, 222, 178), {TerrainType::Grass});
    item.ObjectTemplate = {BuildCottage};
}

void BuildBeachHouseItem(HouseItem& item) {
    Configure(item, 2, "HouseBeach", "Beach house", Color32(176, 214, 212), {TerrainType::Sand});
    item.ObjectTemplate = {BuildBeachHouse};
}

void BuildTownHouseItem(HouseItem& item) {
    Configure(item, 3, "HouseTown", "Town house", Color32(206, 122, 104), {TerrainType::HighCity});
    item.ObjectTemplate = {BuildTownHouse};
}

void BuildVillaItem(HouseItem& item) {
    Configure(item, 4, "HouseVilla", "Villa", Color32(246, 216, 196),
        {TerrainType::Grass, TerrainType::Sand, TerrainType::HighCity});
    item.ObjectTemplate = {BuildVilla};
    AddTag(item, TagId::StorePack);
}

void BuildHouseItems(ItemSystem::ListOfItems& list) {
    for (HouseItem* const item : {&AssetOf(BuildCottageItem), &AssetOf(BuildBeachHouseItem),
             &AssetOf(BuildTownHouseItem), &AssetOf(BuildVillaItem)})
        list.Items.emplace_back(item);
}

}
