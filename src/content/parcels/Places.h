#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"

#include <array>

// Where parcels go to. Whoever moves a house moves its door here.
namespace Content::Parcels {

using Quenlow::Zimbary::Gameplay::Delivery::BuildingType;

// Where the player stands when he delivers something.
struct Door {
    BuildingType Building;
    // Of the spot's entity.
    const char* Id;
    Engine::Vector3 Position;
};

inline constexpr std::array Doors = {
    Door{BuildingType::CoffeeShop, "parcels-cafe", {5.6f, 0, 3.6f}},
    Door{BuildingType::Market, "parcels-market", {2.2f, 0, 8.2f}},
    Door{BuildingType::Bank, "parcels-bank", {-8.7f, 0, 11.6f}},
    Door{BuildingType::NightClub, "parcels-club", {-13.4f, 0, -5.4f}},
    Door{BuildingType::Lighthouse, "parcels-lighthouse", {-48.4f, 0, 30.5f}},
};

// The lighthouse stands here, beyond the road, on ground that is level for Radius units. Its door looks along
// -z of an object that is turned like this.
inline constexpr Engine::Vector3 LighthousePosition(-54, 0, 34);
inline constexpr float LighthouseDegrees = 302;
inline constexpr float LighthouseRadius = 8;

// Signs over the doors of those whose houses do not show who they are. Their texts look along -z of an object
// that is turned like this.
struct Sign {
    const char* TextKey;
    Engine::Vector3 Position;
    float Degrees;
};

inline constexpr std::array Signs = {
    Sign{"SignBank", {-9.57f, 2.42f, 12.7f}, -37},
    Sign{"SignNightClub", {-14.9f, 2.42f, -6.02f}, -112},
};

// The postwoman with her cart, at the edge of the paving.
inline constexpr Engine::Vector3 PostwomanPosition(-4.6f, 0.04f, -11.6f);
inline constexpr float PostwomanDegrees = 160;

}
