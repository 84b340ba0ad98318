#pragma once

#include "content/houses/Site.h"

#include <optional>

namespace Content {

inline constexpr float WallThickness = 0.2f;

inline constexpr Engine::Color32 Cream(244, 234, 216);

// A wall that stands at the site, from there to +x: one side looks to -z, the other one to a room. What is
// cut out is measured from its start and its foot.
struct Wall {
    float Length = 0;
    float Height = 0;
    // What one walks through.
    std::vector<Engine::Rect> Doors;
    std::vector<Engine::Rect> Windows;
    Engine::Color32 Inner = Cream;
    // Whether the outside goes on above it, so that no eaves shade it.
    bool IsUnderGable = false;
};

// An outer wall, in the house's colour.
void AddWall(const Site& site, const Wall& wall);

// A wall between two rooms. Its middle is at z = 0.
void AddPartition(const Site& site, const Wall& wall);

// What belongs to a window.
struct WindowLook {
    // How many panes there are beside and above each other.
    int Columns = 2;
    int Rows = 2;
    std::optional<Engine::Color32> Shutters;
    bool HasFlowers = false;
    Engine::Color32 Frame = White;
};

// Fills a hole of an outer wall at this site with a window.
void AddWindow(const Site& wall, const Engine::Rect& hole, const WindowLook& look = {});

// A window with nothing behind it, on an outer wall's surface.
void AddBlindWindow(const Site& wall, const Engine::Rect& place, const WindowLook& look = {});

// Frames around a doorway on both sides of an outer wall.
void AddDoorFrame(const Site& wall, const Engine::Rect& hole, const Engine::Color32& color = White);

// Boards that lie over each other, in the house's colour, from one height to another.
void AddBoards(
    const Site& wall, float length, float from, float to, const std::vector<Engine::Rect>& holes = {});

// A floor of planks along x, or a ceiling above a room; from one corner to the opposite one.
void AddPlanks(const Site& site, const Engine::Color32& color, const Engine::Vector2& from,
    const Engine::Vector2& to, float height, float width = 0.3f);
void AddCeiling(const Site& site, const Engine::Vector2& from, const Engine::Vector2& to, float height);

// Rails on posts, from the site to +x.
void AddRailing(const Site& site, float length, const Engine::Color32& color = White, float height = 0.95f);

// Steps that lead down from the site to -z.
void AddSteps(
    const Site& site, const Engine::Color32& color, float width, float height, int count, float depth);

// A slightly lighter or darker colour, the same for the same number.
Engine::Color32 Varied(const Engine::Color32& color, int number, float by = 0.05f);

}
