#pragma once

#include "engine/ui/Layout.h"

// Where everything on the HUD stands, below the row at its upper edge: in columns, whose panels push each
// other. A new panel goes into one of these columns, or into a new one.
//
//     Map        Exit      Clocks       Hand
//     Property
//     Chat          HotBar or Weapons
//                         Keys
//
// On phones, the lower corners belong to the thumbs, and the clock of a shift stands beside the map.
namespace Content {

// Lengths are in units of the canvas, which is at least 972 high.
struct HudColumn {
    struct Strip {
        // The distance from the side of the screen; from both, if the column is in the middle.
        float Aside = 0;
        // The distances from the upper and the lower edge.
        float Top = 0;
        float Bottom = 0;
        // The distance between two panels.
        float Spacing = 16;
    };

    // The corner or edge from which on the column is filled.
    Engine::Alignment Start;
    Strip OnPc;
    Strip OnPhone;
};

// clang-format off
inline constexpr HudColumn
    //                                            PC                     phone
    MapColumn{Engine::Alignment::UpperLeft,       {40, 136, 540, 22},    {40, 136, 562}},
    ShiftColumn{Engine::Alignment::UpperLeft,     {},                    {464, 144}},
    ExitColumn{Engine::Alignment::UpperLeft,      {340, 240},            {464, 240}},
    PropertyColumn{Engine::Alignment::LowerLeft,  {36, 0, 362, 8},       {36, 0, 341, 1}},
    ChatColumn{Engine::Alignment::LowerLeft,      {40, 514, 130},        {484, 320, 236}},
    ClocksColumn{Engine::Alignment::UpperCenter,  {340, 128},            {464, 128}},
    WeaponsColumn{Engine::Alignment::LowerCenter, {0, 0, 132},           {637, 0, 40}},
    HotBarColumn{Engine::Alignment::LowerCenter,  {534, 0, 132},         {484, 0, 108}},
    KeysColumn{Engine::Alignment::LowerCenter,    {0, 0, 36},            {}},
    HandColumn{Engine::Alignment::UpperRight,     {32, 132},             {32, 132}};
// clang-format on

// Adds a column. Its panels have the sizes that they prefer, as far as there is room.
Engine::SceneNode& AddHudColumn(Engine::SceneNode& screen, const HudColumn& column);

}
