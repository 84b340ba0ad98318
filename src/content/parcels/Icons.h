#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"
#include "engine/graphics/Sprite.h"

namespace Content::Parcels {

// A small picture of a building that gets parcels.
Engine::Ref<Engine::Sprite> IconOf(Quenlow::Zimbary::Gameplay::Delivery::BuildingType building);

// Of a parcel.
Engine::Ref<Engine::Sprite> ParcelIcon();

}
