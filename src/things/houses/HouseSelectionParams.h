#pragma once

#include "world/entities/EntityId.h"
#include "world/items/HouseItem.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::House {

// The arguments of the house selection screen. The defaults are for a player who opens it away from a plot.
struct HouseSelectionParams {
    ItemSystem::Houses::TerrainType TerrainType = ItemSystem::Houses::TerrainType::Grass;
    // Whether only houses for TerrainType are offered.
    bool GotoSelection = false;
    // The slot of the plot to build on.
    std::optional<Entities::EntityId> TerrainSlot;
};

}
