#pragma once

#include "engine/scene/DataAsset.h"
#include "localization/LocalizationKey.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// The buildings to which items can be delivered.
enum class BuildingType : int {
    GasStation,
    PoliceStation,
    Bank,
    Racetrack,
    Market,
    NightClub,
    Lighthouse,
    CoffeeShop
};

enum class DeliveryType : int { Default, Timed };

// What the player carries.
struct DeliveryConfig {
    Engine::Ref<ItemSystem::AItem> Item;
    int Quantity = 1;
};

// The authored data of one round of deliveries.
class DeliveryActivityConfig final : public Engine::DataAsset {
public:
    int Id = 0;
    Localization::LocalizationKey TitleText;
    Localization::LocalizationKey BodyText;
    DeliveryConfig ItemsToDeliver;
    DeliveryType Type = DeliveryType::Default;
    int NumberOfDeliveries = 1;
    // In seconds. Only used by timed rounds.
    int TimeToDeliver = 0;
    // Whether all locations are shown at once, for any order. Otherwise one spot after the other is drawn
    // from all that exist.
    bool ShouldShowAllSpotAtOnce = false;
    // Whether the player gets the item at once. Otherwise he must fetch it first.
    bool NoGatheringSpot = false;
    // The targets that the player is shown.
    std::vector<BuildingType> Locations;
};

}
