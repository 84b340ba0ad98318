#pragma once

#include "content/building/Site.h"

#include <optional>

namespace Content {

inline constexpr float WallThickness = 0.2f;

inline constexpr Engine::Color32 Cream(244, 234, 216);

// A wall from the site along +x. One side faces -z, the other one a room. Holes are measured from the wall's
// start and foot.
struct Wall {
    float Length = 0;
    float Height = 0;
    // Openings that players can walk through.
    std::vector<Engine::Rect> Doors;
    std::vector<Engine::Rect> Windows;
    Engine::Color32 Inner = Cream;
    // Whether a gable or another wall continues above this one, so that no eaves shade its upper edge.
    bool IsUnderGable = false;
};

// Adds an outer wall in the house's colour.
void AddWall(const Site& site, const Wall& wall);

// Adds a wall between two rooms, centred at z = 0.
void AddPartition(const Site& place, const Wall& wall);

// The look of a window.
struct WindowLook {
    // Number of panes beside each other and above each other.
    int Columns = 2;
    int Rows = 2;
    std::optional<Engine::Color32> Shutters;
    bool HasFlowers = false;
    Engine::Color32 Frame = White;
};

// Adds a window into a hole of an outer wall. `wall` is the wall's site.
void AddWindow(const Site& wall, const Engine::Rect& hole, const WindowLook& look = {});

// Adds a fake window on the surface of an outer wall that has no hole there.
void AddBlindWindow(const Site& wall, const Engine::Rect& place, const WindowLook& look = {});

// Adds frames around a doorway, on both sides of an outer wall.
void AddDoorFrame(const Site& wall, const Engine::Rect& hole, const Engine::Color32& color = White);

// Adds overlapping weatherboards in the house's colour, between two heights. The boards leave out the holes
// and their frames.
void AddBoards(
    const Site& wall, float length, float from, float to, const std::vector<Engine::Rect>& holes = {});

// Adds a floor of planks along x, or the ceiling of a room, between two opposite corners (x and z).
void AddPlanks(const Site& site, const Engine::Color32& color, const Engine::Vector2& from,
    const Engine::Vector2& to, float height, float width = 0.3f);
void AddCeiling(const Site& site, const Engine::Vector2& from, const Engine::Vector2& to, float height);

// Adds a railing from the site along +x.
void AddRailing(const Site& place, float length, const Engine::Color32& color = White, float height = 0.95f);

// Adds steps that lead down from the site towards -z. Below their boards they may have another colour.
void AddSteps(const Site& site, const Engine::Color32& color, float width, float height, int count,
    float depth, std::optional<Engine::Color32> below = {});

// A slightly lighter or darker shade of a colour, by at most the share `by`. The same number always gives the
// same shade.
Engine::Color32 Varied(const Engine::Color32& color, int number, float by = 0.05f);

}
