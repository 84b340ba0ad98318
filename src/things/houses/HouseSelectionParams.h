#pragma once

#include "world/entities/EntityId.h"
#include "world/items/HouseItem.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::House {

// What the screen for choosing a house is opened with. The defaults are those of somebody who comes from
// elsewhere than a plot.
struct HouseSelectionParams {
    ItemSystem::Houses::TerrainType TerrainType = ItemSystem::Houses::TerrainType::Grass;
    // Whether it only offers what can stand on that ground.
    bool GotoSelection = false;
    // The plot to build on.
    std::optional<Entities::EntityId> TerrainSlot;
};

}
