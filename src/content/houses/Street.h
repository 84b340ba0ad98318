#pragma once

#include "engine/scene/SceneNode.h"
#include "world/items/HouseItem.h"

#include <array>

// The street of houses. It leaves the square to the north, between its houses, and is straight; three plots
// lie on either side.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Houses::TerrainType;

inline constexpr float PlotSide = 17;

// A level piece of ground for one house, whose front looks at the street.
struct Plot {
    TerrainType Type;
    Engine::Vector3 Middle;
    // Of an object there whose -z is the front.
    float Degrees;
};

// In the order of their numbers.
inline constexpr std::array Plots = {
    Plot{TerrainType::HighCity, {-13, 0, 34}, -90},
    Plot{TerrainType::HighCity, {13, 0, 34}, 90},
    Plot{TerrainType::Grass, {-13, 0, 52}, -90},
    Plot{TerrainType::Grass, {13, 0, 52}, 90},
    Plot{TerrainType::Sand, {-13, 0, 70}, -90},
    Plot{TerrainType::Sand, {13, 0, 70}, 90},
};

// The street's middle goes from the square's paving along x = 0 to where it ends openly, at this z.
inline constexpr float StreetStart = 13;
inline constexpr float StreetEnd = 82;
inline constexpr float StreetWidth = 6;

// The ground that street and plots take, seen from above: x and z. Roads keep out of it. Within RoadBand
// around it, on the west, north and east, there is nothing but level ground at height 0, kept free for them;
// a road that touches the end of the street joins it.
inline constexpr Engine::Vector2 StreetLowCorner(-22, 24);
inline constexpr Engine::Vector2 StreetHighCorner(22, 82);
inline constexpr float RoadBand = 18;

// What the plot's sign says, and the board of the house on it.
constexpr int NumberOf(std::size_t plot) {
    return 10 + static_cast<int>(plot);
}

// Where its lamps stand: x and z.
std::vector<Engine::Vector2> StreetLamps();

// The street with its plots, on which players build.
void BuildStreet(Engine::SceneNode& street);

}
