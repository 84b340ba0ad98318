/*
 * Describes a vehicle as a catalogue item, with the template of its entity and a colour that is
 * white unless set.
 */
#pragma once

#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Vehicles {

class VehicleItem final : public AItem {
public:
    AddressableExtras::AddressableAsset<Entities::Behaviours::EntityBehaviour> ObjectTemplate;
    Engine::Color DefaultColor = Engine::Color::White;

    int ItemIdOffsetTimes() const override { return 6; }
};

}
