#pragma once

#include "engine/scene/DataAsset.h"
#include "localization/LocalizationKey.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// Where something can be delivered.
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

// One round of deliveries, as it was authored.
class DeliveryActivityConfig final : public Engine::DataAsset {
public:
    int Id = 0;
    Localization::LocalizationKey TitleText;
    Localization::LocalizationKey BodyText;
    DeliveryConfig ItemsToDeliver;
    DeliveryType Type = DeliveryType::Default;
    int NumberOfDeliveries = 1;
    // In seconds; counts only for a timed round.
    int TimeToDeliver = 0;
    // Whether the player may go to the locations in any order. Otherwise he is sent to one spot after the
    // other, which are drawn from all there are.
    bool ShouldShowAllSpotAtOnce = false;
    // Whether he gets the thing at once. Otherwise he fetches it first.
    bool NoGatheringSpot = false;
    // What the player is shown as his targets.
    std::vector<BuildingType> Locations;
};

}
