#pragma once

#include "engine/scene/SceneNode.h"
#include "world/items/HouseItem.h"

#include <array>

// The street of houses. It leaves the square to the north and runs straight, with three plots on each side.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::Houses::TerrainType;

inline constexpr float PlotSide = 17;

// A level plot for one house, whose front faces the street.
struct Plot {
    TerrainType Type;
    Engine::Vector3 Middle;
    // Rotation of an object on the plot whose front is at -z.
    float Degrees;
};

// The plots in the order of their numbers.
inline constexpr std::array Plots = {
    Plot{TerrainType::HighCity, {-13, 0, 34}, -90},
    Plot{TerrainType::HighCity, {13, 0, 34}, 90},
    Plot{TerrainType::Grass, {-13, 0, 52}, -90},
    Plot{TerrainType::Grass, {13, 0, 52}, 90},
    Plot{TerrainType::Sand, {-13, 0, 70}, -90},
    Plot{TerrainType::Sand, {13, 0, 70}, 90},
};

// The street runs along x = 0, from the square's paving to its open end: its limits in z, and its width.
inline constexpr float StreetStart = 13;
inline constexpr float StreetEnd = 82;
inline constexpr float StreetWidth = 6;

// The house number on the plot's sign and on the house's name board.
constexpr int NumberOf(std::size_t plot) {
    return 10 + static_cast<int>(plot);
}

// Positions of the street lamps, as x and z.
std::vector<Engine::Vector2> StreetLamps();

// Builds the street with its plots.
void BuildStreet(Engine::SceneNode& street);

}
