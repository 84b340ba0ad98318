/*
 * Defines four vehicle items and puts them into the item list. Each builder fills one VehicleItem
 * through Configure and points it to the function that builds the car; two of them also add a tag
 * that limits who gets the vehicle. BuildVehicleItems obtains the items with AssetOf and appends
 * them.
 */
#include "content/items/VehicleItems.h"

#include "content/items/Tags.h"
#include "content/vehicles/Cars.h"
#include "world/tags/TagId.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::ListOfItems;
using ItemSystem::Vehicles::VehicleItem;
namespace TagId = TagSystem::TagId;

namespace {

constexpr Color32 Apricot(236, 140, 96);
constexpr Color32 Sage(150, 186, 160);
constexpr Color32 Ruby(206, 76, 70);
constexpr Color32 Ochre(214, 168, 84);

// Ids 1 to 4 are in use below, so another vehicle needs a new one.
void Configure(VehicleItem& item, int id, const char* key, const char* name, const Color32& color) {
    item._id = id;
    item._nameLocalizationKey = {key, name};
    item.DefaultColor = color;
}

void BuildCityCarItem(VehicleItem& item) {
    Configure(item, 1, "VehicleCityCar", "City car", Apricot);
    item.ObjectTemplate = {Vehicles::BuildCityCar};
}

void BuildVanItem(VehicleItem& item) {
    Configure(item, 2, "VehicleVan", "Van", Sage);
    item.ObjectTemplate = {Vehicles::BuildVan};
}

void BuildRoadsterItem(VehicleItem& item) {
    Configure(item, 3, "VehicleRoadster", "Roadster", Ruby);
    item.ObjectTemplate = {Vehicles::BuildRoadster};
    AddTag(item, TagId::StorePack);
}

void BuildOffRoaderItem(VehicleItem& item) {
    Configure(item, 4, "VehicleOffRoader", "Off-roader", Ochre);
    item.ObjectTemplate = {Vehicles::BuildOffRoader};
    AddTag(item, TagId::FoundersPass);
}

}

void BuildVehicleItems(ListOfItems& list) {
    // Appends in this order after whatever the list already holds, and hands over pointers to the
    // assets.
    for (VehicleItem* const item : {&AssetOf(BuildCityCarItem), &AssetOf(BuildVanItem),
             &AssetOf(BuildRoadsterItem), &AssetOf(BuildOffRoaderItem)})
        list.Items.emplace_back(item);
}

}
