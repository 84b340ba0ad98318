/*
 * Describes a house as a catalogue item: the template of its entity, the terrains it accepts and
 * its default colour.
 */
#pragma once

#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Houses {

// The kinds of ground that a house can stand on.
enum class TerrainType : int { Grass, Sand, HighCity };

class HouseItem final : public AItem {
public:
    AddressableExtras::AddressableAsset<Entities::Behaviours::EntityBehaviour> ObjectTemplate;
    // Empty until it is filled in; the class itself gives an empty list no special meaning.
    std::vector<TerrainType> ValidTerrains;
    Engine::Color DefaultColor = Engine::Color::White;

    int ItemIdOffsetTimes() const override { return 5; }
};

}
