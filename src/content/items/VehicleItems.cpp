#include "content/items/VehicleItems.h"

#include "content/items/Pictures.h"
#include "content/items/Tags.h"
#include "content/Shapes.h"
#include "content/vehicles/Cars.h"
#include "world/tags/TagId.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::ListOfItems;
using ItemSystem::Vehicles::VehicleItem;
namespace TagId = TagSystem::TagId;

namespace {

constexpr Color32 Tyre(52, 52, 58);
constexpr Color32 Rim(222, 220, 212);
constexpr Color32 Apricot(236, 140, 96);

constexpr Color32 Sage(150, 186, 160);
constexpr Color32 Ruby(206, 76, 70);
constexpr Color32 Ochre(214, 168, 84);
constexpr Color32 Cream(245, 236, 214);

// From the side, on two wheels of this size.
template <std::size_t Count>
Image DrawCar(const std::array<Blot, Count>& body, float axle, float wheel) {
    std::vector<Blot> blots(body.begin(), body.end());
    for (const float x : {-axle, axle}) {
        blots.push_back({{x, -0.36f}, Vector2(wheel), wheel, Tyre});
        blots.push_back({{x, -0.36f}, Vector2(wheel / 2), wheel / 2, Rim});
    }
    return Draw(blots);
}

Image DrawCityCar() {
    return DrawCar(
        std::array<Blot, 4>{{{{-0.05f, 0.18f}, {0.56f, 0.4f}, 0.3f, Apricot},
            {{0, -0.12f}, {0.86f, 0.26f}, 0.22f, Apricot}, {{-0.3f, 0.26f}, {0.2f, 0.17f}, 0.08f, Glass},
            {{0.18f, 0.26f}, {0.2f, 0.17f}, 0.08f, Glass}}},
        0.5f, 0.22f);
}

Image DrawVan() {
    return DrawCar(
        std::array<Blot, 5>{{{{0, 0.14f}, {0.92f, 0.5f}, 0.24f, Cream},
            {{0, -0.14f}, {0.92f, 0.24f}, 0.14f, Sage}, {{-0.52f, 0.34f}, {0.22f, 0.16f}, 0.06f, Glass},
            {{0, 0.34f}, {0.22f, 0.16f}, 0.06f, Glass}, {{0.54f, 0.34f}, {0.24f, 0.16f}, 0.08f, Glass}}},
        0.54f, 0.2f);
}

Image DrawRoadster() {
    return DrawCar(
        std::array<Blot, 4>{
            {{{0.2f, 0.06f}, {0.05f, 0.2f}, 0.04f, Glass}, {{-0.28f, 0.02f}, {0.12f, 0.2f}, 0.08f, Wood},
                {{0, -0.18f}, {0.94f, 0.2f}, 0.2f, Ruby}, {{-0.6f, -0.06f}, {0.26f, 0.16f}, 0.14f, Ruby}}},
        0.54f, 0.22f);
}

Image DrawOffRoader() {
    return DrawCar(
        std::array<Blot, 6>{{{{-0.84f, 0.06f}, {0.08f, 0.24f}, 0.05f, Tyre},
            {{-0.16f, 0.3f}, {0.6f, 0.36f}, 0.1f, Ochre}, {{-0.16f, 0.6f}, {0.62f, 0.07f}, 0.05f, Cream},
            {{0, -0.08f}, {0.8f, 0.2f}, 0.08f, Ochre}, {{-0.42f, 0.34f}, {0.22f, 0.15f}, 0.04f, Glass},
            {{0.14f, 0.34f}, {0.22f, 0.15f}, 0.04f, Glass}}},
        0.5f, 0.28f);
}

void Configure(VehicleItem& item, int id, const char* key, const char* name, const Color32& color) {
    item._id = id;
    item._nameLocalizationKey = {key, name};
    item.DefaultColor = color;
}

void BuildCityCarItem(VehicleItem& item) {
    Configure(item, 1, "VehicleCityCar", "City car", Apricot);
    item._addressableIcon = {DrawCityCar, ToSprite};
    item.ObjectTemplate = {Vehicles::BuildCityCar};
}

void BuildVanItem(VehicleItem& item) {
    Configure(item, 2, "VehicleVan", "Van", Sage);
    item._addressableIcon = {DrawVan, ToSprite};
    item.ObjectTemplate = {Vehicles::BuildVan};
}

void BuildRoadsterItem(VehicleItem& item) {
    Configure(item, 3, "VehicleRoadster", "Roadster", Ruby);
    item._addressableIcon = {DrawRoadster, ToSprite};
    item.ObjectTemplate = {Vehicles::BuildRoadster};
    AddTag(item, TagId::StorePack);
}

void BuildOffRoaderItem(VehicleItem& item) {
    Configure(item, 4, "VehicleOffRoader", "Off-roader", Ochre);
    item._addressableIcon = {DrawOffRoader, ToSprite};
    item.ObjectTemplate = {Vehicles::BuildOffRoader};
    AddTag(item, TagId::FoundersPass);
}

}

void BuildVehicleItems(ListOfItems& list) {
    for (VehicleItem* const item : {&AssetOf(BuildCityCarItem), &AssetOf(BuildVanItem),
             &AssetOf(BuildRoadsterItem), &AssetOf(BuildOffRoaderItem)})
        list.Items.emplace_back(item);
}

}
