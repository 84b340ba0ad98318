#pragma once

#include "content/building/Site.h"

namespace Content {

// A roof over a rectangular building. The site is the middle of the rectangle, at the height of the walls'
// upper edge. It isn't solid: a low one needs a collider, or players jump into it from the roof of a van.
struct Roof {
    // Half the size of the rectangle in x and z.
    Engine::Vector2 Half;
    // Height of the ridge above the walls. The ridge runs along z.
    float Rise = 2;
    // How far the roof overhangs the walls.
    float Eaves = 0.5f;
    Engine::Color32 Tiles;
    Engine::Color32 Trim = White;
    // Whether the roof has whole rows instead of single tiles: enough for a roof that players only see from
    // afar.
    bool IsPlain = false;
};

// Adds a roof with a gable at each end. The gables have the house's colour.
void AddGableRoof(const Site& site, const Roof& roof);

// Adds a roof with slopes on all four sides.
void AddHipRoof(const Site& site, const Roof& roof);

// Adds a dormer with a window. The site is the middle of its sill, and `depth` is how far it reaches back
// into the roof.
void AddDormer(const Site& site, float depth, const Engine::Color32& tiles);

// A slope between four corners, whose lower and upper edge are horizontal.
struct Slope {
    Engine::Vector3 LowerLeft;
    Engine::Vector3 LowerRight;
    Engine::Vector3 UpperRight;
    Engine::Vector3 UpperLeft;
};

// Covers a slope with overlapping tiles.
void AddTiles(const Site& site, const Slope& slope, const Engine::Color32& color);

// Adds ridge tiles of about this length along the edge where two slopes meet.
void AddRidge(const Site& site, const Engine::Vector3& from, const Engine::Vector3& to,
    const Engine::Color32& color, float pieceLength = 0.5f);

// Adds a chimney that stands at the site.
void AddChimney(const Site& site, float height);

}
