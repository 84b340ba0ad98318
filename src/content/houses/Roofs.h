#pragma once

#include "content/houses/Site.h"

namespace Content {

// A roof over a rectangle, half of whose size in x and z this is. The site is the middle of the walls' upper
// edge.
struct Roof {
    Engine::Vector2 Half;
    // From there to the ridge, which goes along z.
    float Rise = 2;
    // How far it reaches beyond the walls.
    float Eaves = 0.5f;
    Engine::Color32 Tiles;
    Engine::Color32 Trim = White;
    // Rows instead of single tiles: enough for a roof that nobody comes near.
    bool IsPlain = false;
};

// With a gable at each end, in the house's colour.
void AddGableRoof(const Site& site, const Roof& roof);

// With slopes on all sides.
void AddHipRoof(const Site& site, const Roof& roof);

// A small gable with a window that looks out of a roof. The site is the middle of its sill; it reaches back
// as far as this, into the roof.
void AddDormer(const Site& site, float depth, const Engine::Color32& tiles);

// Tiles on a slope between four corners; its lower and upper edge are level.
struct Slope {
    Engine::Vector3 LowerLeft;
    Engine::Vector3 LowerRight;
    Engine::Vector3 UpperRight;
    Engine::Vector3 UpperLeft;
};

void AddTiles(const Site& site, const Slope& slope, const Engine::Color32& color);

// What covers the edge where two slopes meet, in pieces of about this length.
void AddRidge(const Site& site, const Engine::Vector3& from, const Engine::Vector3& to,
    const Engine::Color32& color, float pieceLength = 0.5f);

// A chimney that stands at the site.
void AddChimney(const Site& site, float height);

}
