#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"
#include "engine/graphics/Sprite.h"

namespace Content::Parcels {

// The icon of a building that receives parcels.
Engine::Ref<Engine::Sprite> IconOf(Quenlow::Zimbary::Gameplay::Delivery::BuildingType building);

// The icon of a parcel.
Engine::Ref<Engine::Sprite> ParcelIcon();

}
