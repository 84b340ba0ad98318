#include "content/items/VehicleItems.h"

#include "content/items/Pictures.h"
#include "content/Shapes.h"
#include "content/vehicles/Cars.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::ListOfItems;
using ItemSystem::Vehicles::VehicleItem;

namespace {

constexpr Color32 Tyre(52, 52, 58);
constexpr Color32 Rim(222, 220, 212);
constexpr Color32 Apricot(236, 140, 96);

Image DrawCityCar() {
    return Draw(std::array<Blot, 8>{
        {{{-0.05f, 0.18f}, {0.56f, 0.4f}, 0.3f, Apricot}, {{0, -0.12f}, {0.86f, 0.26f}, 0.22f, Apricot},
            {{-0.3f, 0.26f}, {0.2f, 0.17f}, 0.08f, Glass}, {{0.18f, 0.26f}, {0.2f, 0.17f}, 0.08f, Glass},
            {{-0.5f, -0.36f}, {0.22f, 0.22f}, 0.22f, Tyre}, {{0.5f, -0.36f}, {0.22f, 0.22f}, 0.22f, Tyre},
            {{-0.5f, -0.36f}, {0.11f, 0.11f}, 0.11f, Rim}, {{0.5f, -0.36f}, {0.11f, 0.11f}, 0.11f, Rim}}});
}

void BuildCityCarItem(VehicleItem& item) {
    item._id = 1;
    item._nameLocalizationKey = {"VehicleCityCar", "City car"};
    item._addressableIcon = {DrawCityCar, ToSprite};
    item.ObjectTemplate = {Vehicles::BuildCityCar};
    item.DefaultColor = Apricot;
}

}

void BuildVehicleItems(ListOfItems& list) {
    for (VehicleItem* const item : {&AssetOf(BuildCityCarItem)})
        list.Items.emplace_back(item);
}

}
