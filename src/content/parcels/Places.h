#pragma once

#include "activities/delivery/DeliveryActivityConfig.h"
#include "content/town/Hills.h"

#include <array>

// The places of deliveries. When a house is moved, its door here must be moved, too.
namespace Content::Parcels {

using Quenlow::Zimbary::Gameplay::Delivery::BuildingType;

// The place where the player delivers something.
struct Door {
    BuildingType Building;
    // The id of the spot's entity.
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

// The position and rotation of the lighthouse, beyond the road. Its door faces the object's -z.
inline constexpr Engine::Vector3 LighthousePosition = LevelGround;
inline constexpr float LighthouseDegrees = 302;

// A sign over the door of a house that does not show what it is. Its text faces the object's -z.
struct Sign {
    const char* TextKey;
    Engine::Vector3 Position;
    float Degrees;
};

inline constexpr std::array Signs = {
    Sign{"SignBank", {-9.57f, 2.42f, 12.7f}, -37},
    Sign{"SignNightClub", {-14.9f, 2.42f, -6.02f}, -112},
};

// The position and rotation of the postwoman with her cart, at the edge of the paving.
inline constexpr Engine::Vector3 PostwomanPosition(-4.6f, 0.04f, -11.6f);
inline constexpr float PostwomanDegrees = 160;

}
