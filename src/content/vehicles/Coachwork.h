#pragma once

#include "sculpting/SculptedMesh.h"

// Tools for modelling cars with distance fields. A car looks along +z, and its wheels stand at height 0.
namespace Content::Vehicles {

using Sculpting::Field;
using Sculpting::SculptedMesh;

// A disc with rounded edges around the x axis, like a wheel. `halfWidth` is half its thickness.
Field Disc(const Engine::Vector3& center, float radius, float halfWidth, float rounding);

// A rounded rectangle in side view (y and z), extruded through the whole car.
Field SideProfile(const Engine::Vector2& center, const Engine::Vector2& halfSize, float rounding);
// A rounded rectangle in front view (x and y), extruded through the whole car.
Field FrontProfile(const Engine::Vector2& center, const Engine::Vector2& halfSize, float rounding);

// Restricts a shape to the flanks of the car, for doors.
Field OnFlanks(Field shape);

// A part that stands out from the body's surface, like a bumper or a lamp. Region is where it lies, Height
// how far it stands out.
struct Fitting {
    Field Region;
    float Height = 0;
    Engine::Color Color;
};

inline constexpr Engine::Color LampColor(1, 0.95f, 0.8f);
inline constexpr Engine::Color TailLampColor(0.82f, 0.16f, 0.13f);
inline constexpr Engine::Color BumperColor(0.3f, 0.3f, 0.33f);
inline constexpr Engine::Color ChromeColor(0.86f, 0.84f, 0.8f);

// The doors at the same place of both flanks, whose hinges are at the front. Center and HalfSize describe a
// rounded rectangle in side view (y and z).
struct DoorPair {
    Engine::Vector2 Center;
    Engine::Vector2 HalfSize;
    float Rounding = 0;
};

// The size and the places of the wheels.
struct WheelLayout {
    float WheelRadius = 0.3f;
    // Half the distance between the wheels of an axle, and the positions of the axles along z.
    float Track = 0.7f;
    float FrontAxle = 1;
    float RearAxle = -1;
};

// The design of a car's body, from which its meshes are made.
struct Coachwork {
    // The bounds of the whole car.
    Engine::Bounds Box;
    Field Outside;
    // The space for the passengers, which is cut out of the body. It may reach through the outside.
    Field Cabin;
    // The parts of the outside that are of glass.
    Field Windows;
    // The dark parts of the outside, within the wheel arches.
    Field WheelWells;
    // The part of the outside that has AccentColor instead of the car's colour; may be empty.
    Field Accent;
    Engine::Color AccentColor;
    std::vector<DoorPair> Doors;
    // Outlines of lids, which are drawn as panel gaps.
    std::vector<Field> Gaps;
    std::vector<Fitting> Fittings;
    // The seats and other fixed parts.
    SculptedMesh Furniture;
    // A windscreen that is not part of the outside, for open cars.
    SculptedMesh Windscreen;
    SculptedMesh Wheel;

    // Makes the body from a solid shape: adds wheel arches and cuts out the wheels and the cabin.
    void HollowOut(const Field& shape, const Field& cabin, const WheelLayout& layout);
};

// The meshes of a body or of a door.
struct PanelMeshes {
    // The parts with the car's colour.
    SculptedMesh Paint;
    // The parts with fixed colours.
    SculptedMesh Trim;
    SculptedMesh Glass;
};

// The meshes of a door, relative to its hinge.
struct DoorMeshes {
    Engine::Vector3 Hinge;
    PanelMeshes Panel;
};

// The meshes of a car.
struct BodyMeshes {
    // The body with closed doors, and without doors.
    PanelMeshes Closed;
    PanelMeshes Doorless;
    std::vector<DoorMeshes> Doors;
    // One wheel around the origin, with its outer side at +x.
    SculptedMesh Wheel;
};

// Models the meshes. This takes a moment, so call it on a worker thread.
BodyMeshes BuildMeshes(const Coachwork& coachwork);

struct WheelShape {
    float Radius = 0.3f;
    float Width = 0.2f;
    int Spokes = 5;
    // Radius of the rim, as a share of the tyre's radius.
    float Rim = 0.66f;
    // Whether the tyre has a deep tread for rough ground.
    bool HasKnobs = false;
};

SculptedMesh MakeWheel(const WheelShape& shape);

// Transforms a mesh, including its scale.
SculptedMesh Moved(SculptedMesh mesh, const Engine::Matrix4& placement);

// Makes a windscreen from a part of a surface, visible from both sides.
SculptedMesh MakeWindscreen(const Field& surface, const Field& part, const Engine::Bounds& box);

enum class Headrest { With, Without };

// Makes a padded seat. `point` is the middle of the cushion's upper side. Without a headrest, its back is
// lower, too.
SculptedMesh MakeSeat(
    const Engine::Vector3& point, const Engine::Color& color, Headrest headrest = Headrest::With);
// Makes a steering wheel that is tilted towards the driver behind it.
SculptedMesh MakeSteeringWheel(const Engine::Vector3& middle);

}
