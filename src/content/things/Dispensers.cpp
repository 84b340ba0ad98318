#include "content/things/Dispensers.h"

#include "content/building/Shapes.h"
#include "content/building/Site.h"
#include "content/items/AvatarItems.h"
#include "content/items/HoldableItems.h"
#include "content/items/Weapons.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "physics/BoxCollider.h"
#include "things/dispensers/HoldableDispenser.h"
#include "things/dispensers/HoldableInteractionContainer.h"
#include "things/dispensers/HoldableSource.h"
#include "things/dispensers/OutfitDispenser.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Shooter::Weapon::ItemCommandData;

namespace {

void BuildDrinks(TagSystem::TagFilter& filter) {
    filter._name = "Drinks";
    filter.TagFilters = {{TagSystem::TagListing::GetById(TagSystem::TagId::DrinkingCans)}};
}

Ref<ItemCommandData> Offer(
    const ItemSystem::AItem& item, void (*buildCommand)(SerializedInteractionCommand&)) {
    const auto entry = Make<ItemCommandData>();
    entry->_command = Ref(&AssetOf(buildCommand));
    entry->_buyItemCommand = Ref(&AssetOf(BuildBuyCommand));
    entry->_rentItemCommand = Ref(&AssetOf(BuildRentCommand));
    entry->_itemId = item.Id();
    entry->_offerTag = "survival_pack";
    return entry;
}

}

void BuildDrinksMachine(SceneNode& machine) {
    constexpr float Front = -0.4f;
    AddBox(machine, "Body", Clay, {{0, 1.02f, 0}, {1.1f, 1.96f, 0.8f}});
    AddBox(machine, "Foot", Stone, {{0, 0.05f, 0}, {1.14f, 0.1f, 0.84f}});
    // The machine is lit from inside.
    const auto light = Make<Material>(Part<BuiltInShaders>().Unlit());
    light->SetMainColor(Color(1, 0.95f, 0.8f));
    AddBox(machine, "Window", White, {{-0.12f, 1.25f, Front}, {0.74f, 1.26f, 0.04f}})
        .Require<MeshRenderer>()
        .SetSharedMaterial(light);
    for (int row = 0; row < 4; ++row) {
        const float height = 0.72f + 0.31f * static_cast<float>(row);
        AddBox(machine, "Shelf", Stone, {{-0.12f, height, Front - 0.05f}, {0.7f, 0.02f, 0.1f}});
        for (int column = 0; column < 5; ++column) {
            AddShape(machine, "Can", Part<Primitives>().Cylinder(), CanColors[static_cast<std::size_t>(row)],
                {{-0.4f + 0.14f * static_cast<float>(column), height + 0.1f, Front - 0.05f},
                    {0.09f, 0.17f, 0.09f}});
        }
    }
    AddBox(machine, "Buttons", White, {{0.4f, 1.35f, Front}, {0.18f, 0.6f, 0.06f}});
    AddBox(machine, "Tray", {44, 38, 44}, {{-0.12f, 0.34f, Front}, {0.74f, 0.26f, 0.06f}});
    machine.SetLayer(WallLayer);
    auto& wall = machine.Add<BoxCollider>();
    wall.SetCenter({0, 1, 0});
    wall.SetSize({1.1f, 2, 0.9f});
    auto& container = machine.Add<WorldInteractions::HoldableInteractionContainer>();
    container._command = Ref(&AssetOf(BuildChooseCommand));
    container._vendingMachineTagFilter = AssetOf(BuildDrinks);
}

void BuildAppleCrate(SceneNode& crate) {
    constexpr float Width = 0.8f;
    constexpr float Depth = 0.55f;
    AddBox(crate, "Bottom", Wood, {{0, 0.06f, 0}, {Width, 0.04f, Depth}});
    for (const float height : {0.13f, 0.3f}) {
        for (const float side : {-0.5f, 0.5f}) {
            AddBox(crate, "Board", {176, 132, 96}, {{0, height, side * Depth}, {Width, 0.14f, 0.03f}});
            AddBox(crate, "Board", {176, 132, 96}, {{side * Width, height, 0}, {0.03f, 0.14f, Depth}});
        }
    }
    constexpr int Columns = 5;
    constexpr int Rows = 3;
    for (int i = 0; i < Columns * Rows; ++i) {
        constexpr std::array Skins = {Color32(196, 62, 54), Color32(206, 84, 60), Color32(176, 188, 82)};
        const auto column = static_cast<float>(i % Columns - Columns / 2);
        const auto row = static_cast<float>(i / Columns - Rows / 2);
        AddShape(crate, "Apple", Part<Primitives>().Sphere(), Skins[static_cast<std::size_t>(i * i) % 3],
            {{0.15f * column, i % 2 == 0 ? 0.34f : 0.31f, 0.165f * row}, {0.17f, 0.155f, 0.17f}});
    }
    auto& wall = crate.Add<BoxCollider>();
    wall.SetCenter({0, 0.21f, 0});
    wall.SetSize({Width, 0.42f, Depth});
    auto& source = crate.Add<Entities::Clickable::HoldableSource>();
    source._command = Ref(&AssetOf(BuildTakeAppleCommand));
    source._toGive = Ref(&AssetOf(BuildApple));
}

void OfferHuntingGear(SceneNode& thing) {
    thing.Add<Shooter::Weapon::HoldableDispenser>()._commandData = {
        Offer(AssetOf(BuildWaterPistol), BuildChooseCommand),
        Offer(AssetOf(BuildBubbleBlaster), BuildChooseCommand),
        Offer(AssetOf(BuildGardenShower), BuildChooseCommand),
        Offer(AssetOf(BuildBalloonThrower), BuildChooseCommand)};
    thing.Add<Shooter::Armor::OutfitDispenser>()._commandData = {
        Offer(*AssetOf(BuildOutfits).Items.front(), BuildWearCommand)};
}

}
