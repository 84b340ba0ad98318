#include "content/things/DrinksMachine.h"

#include "content/Shapes.h"
#include "content/things/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "physics/BoxCollider.h"
#include "things/dispensers/HoldableInteractionContainer.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

void BuildDrinks(TagSystem::TagFilter& filter) {
    filter._name = "Drinks";
    filter.TagFilters = {{TagSystem::TagListing::GetById(TagSystem::TagId::DrinkingCans)}};
}

}

void BuildDrinksMachine(SceneNode& machine) {
    constexpr float Front = -0.4f;
    AddBox(machine, "Body", Clay, {{0, 1.02f, 0}, {1.1f, 1.96f, 0.8f}});
    AddBox(machine, "Foot", Stone, {{0, 0.05f, 0}, {1.14f, 0.1f, 0.84f}});
    AddBox(machine, "Window", {52, 62, 74}, {{-0.12f, 1.25f, Front}, {0.74f, 1.26f, 0.04f}});
    for (int row = 0; row < 4; ++row) {
        const float height = 0.72f + 0.31f * static_cast<float>(row);
        AddBox(machine, "Shelf", Stone, {{-0.12f, height, Front - 0.05f}, {0.7f, 0.02f, 0.1f}});
        for (int column = 0; column < 5; ++column) {
            constexpr std::array Cans = {Water, Leaf, Color32(236, 196, 92), White};
            AddShape(machine, "Can", Part<Primitives>().Cylinder(), Cans[static_cast<std::size_t>(row)],
                {{-0.4f + 0.14f * static_cast<float>(column), height + 0.1f, Front - 0.05f},
                    {0.09f, 0.17f, 0.09f}});
        }
    }
    AddBox(machine, "Buttons", White, {{0.4f, 1.35f, Front}, {0.18f, 0.6f, 0.06f}});
    AddBox(machine, "Tray", {44, 38, 44}, {{-0.12f, 0.34f, Front}, {0.74f, 0.26f, 0.06f}});
    auto& wall = machine.Add<BoxCollider>();
    wall.SetCenter({0, 1, 0});
    wall.SetSize({1.1f, 2, 0.9f});
    auto& container = machine.Add<WorldInteractions::HoldableInteractionContainer>();
    container._command = Ref(&AssetOf(BuildTakeCommand));
    container._vendingMachineTagFilter = AssetOf(BuildDrinks);
}

}
