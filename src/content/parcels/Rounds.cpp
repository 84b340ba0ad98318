#include "content/parcels/Rounds.h"

#include "content/items/HoldableItems.h"
#include "content/parcels/Places.h"

namespace Content::Parcels {

using Engine::AssetOf;
using Engine::Ref;
using Quenlow::Zimbary::Gameplay::Delivery::DeliveryType;

void BuildLettersRound(DeliveryActivityConfig& round) {
    round.Id = 1;
    round.TitleText = {"LettersTitle", "Letters for everybody"};
    round.BodyText = {"LettersText",
        "Five doors are waiting for post. Take them in any order you like: the map shows them all."};
    round.ItemsToDeliver.Item = Ref(&AssetOf(BuildLetters));
    round.NoGatheringSpot = true;
    round.ShouldShowAllSpotAtOnce = true;
    for (const Door& door : Doors)
        round.Locations.push_back(door.Building);
    round.NumberOfDeliveries = static_cast<int>(round.Locations.size());
}

void BuildIceCreamRound(DeliveryActivityConfig& round) {
    round.Id = 2;
    round.TitleText = {"IceCreamTitle", "Before it melts"};
    round.BodyText = {"IceCreamText", "Four customers want ice cream, one after the other. "
                                      "You have 90 seconds: follow the map to the ring of light! "
                                      "If you see none, open the large map."};
    round.ItemsToDeliver.Item = Ref(&AssetOf(BuildIceCream));
    round.NoGatheringSpot = true;
    round.Type = DeliveryType::Timed;
    round.TimeToDeliver = 90;
    round.NumberOfDeliveries = 4;
}

void BuildNewspapersRound(DeliveryActivityConfig& round) {
    round.Id = 3;
    round.TitleText = {"NewspapersTitle", "Hot off the press"};
    round.BodyText = {"NewspapersText",
        "Fetch the newspapers from the pile beside the cart, then take them round the square."};
    round.ItemsToDeliver.Item = Ref(&AssetOf(BuildNewspapers));
    round.ShouldShowAllSpotAtOnce = true;
    round.Locations = {
        BuildingType::CoffeeShop, BuildingType::Market, BuildingType::Bank, BuildingType::NightClub};
    round.NumberOfDeliveries = static_cast<int>(round.Locations.size());
}

}
