#pragma once

#include "engine/ui/Layout.h"

// Where everything on the HUD stands: in columns, whose panels push each other. A new panel goes into one of
// these columns, or into a new one. HudPanelsTest finds panels that lie on each other.
//
//     Screens                    Shift   Corner
//     Map       NearMap    Clocks   Health  Hand
//     Property                   FrameRate
//     Chat            HotBar
//     LeftThumb        Keys     RightThumb
namespace Content {

// The side of a button for a finger, in units of the canvas: 44 points on a phone whose screen is 390 points
// high.
inline constexpr float FingerSize = 112;

// The size of a square or round button that has this side on PCs.
Engine::Vector2 ButtonSize(float onPc);

// A part of the screen, for panels that stand one below the other.
struct HudColumn {
    // The corner or edge of this part at which the panels begin.
    Engine::Alignment Start;
    // The distances from the left, right, upper and lower edge of the screen, in units of the canvas. Its
    // size is 1920 x 1080 or has the same area, but it is at least 972 high.
    Engine::LayoutPadding OnPc;
    Engine::LayoutPadding OnPhone;
};

// clang-format off
inline constexpr HudColumn
    //                                               PC                      phone
    ScreensColumn{Engine::Alignment::UpperLeft,     {40, 540, 36, 0},       {40, 550, 24, 0}},
    ShiftColumn{Engine::Alignment::UpperRight,      {0, 334, 38, 0},        {0, 344, 38, 0}},
    CornerColumn{Engine::Alignment::UpperRight,     {0, 32, 32, 0},         {0, 22, 22, 0}},
    MapColumn{Engine::Alignment::UpperLeft,         {40, 0, 136, 550},      {40, 0, 136, 598}},
    NearMapColumn{Engine::Alignment::UpperLeft,     {340, 0, 228, 0},       {464, 0, 228, 0}},
    ClocksColumn{Engine::Alignment::UpperCenter,    {340, 340, 128, 0},     {464, 464, 128, 0}},
    HealthColumn{Engine::Alignment::UpperRight,     {0, 128, 128, 0},       {0, 138, 132, 0}},
    FrameRateColumn{Engine::Alignment::UpperRight,  {0, 128, 196, 0},       {0, 138, 200, 0}},
    HandColumn{Engine::Alignment::UpperRight,       {0, 32, 132, 0},        {0, 22, 136, 0}},
    PropertyColumn{Engine::Alignment::LowerLeft,    {36, 0, 0, 362},        {36, 0, 0, 356}},
    ChatColumn{Engine::Alignment::LowerLeft,        {40, 0, 436, 130},      {496, 0, 408, 138}},
    HotBarColumn{Engine::Alignment::LowerCenter,    {534, 534, 0, 132},     {496, 496, 0, 20}},
    KeysColumn{Engine::Alignment::LowerCenter,      {36, 36, 0, 36},        {}},
    LeftThumbColumn{Engine::Alignment::LowerLeft,   {},                     {80, 0, 0, 100}},
    RightThumbColumn{Engine::Alignment::LowerRight, {},                     {0, 70, 0, 80}},
    // The commands for a tapped thing appear where it was tapped, but clear of all that stands at the edges.
    CommandsRoom{Engine::Alignment::MiddleCenter,   {340, 130, 130, 232},   {460, 400, 220, 138}};
// clang-format on

// The column's distances from the edges on this device.
const Engine::LayoutPadding& EdgesOf(const HudColumn& column);

// The object of a column on this screen, to which panels are added. They have the sizes that they prefer, as
// far as there is room. If they are too wide, all are scaled down.
Engine::SceneNode& ColumnOn(Engine::SceneNode& screen, const HudColumn& column);

}
