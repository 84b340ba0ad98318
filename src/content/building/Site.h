#pragma once

#include "content/building/MeshBuilder.h"
#include "content/building/Shapes.h"
#include "content/building/Thing.h"

#include <deque>

namespace Content {

// The layer of walls, floors and roofs, which the player's camera does not pass.
inline constexpr int WallLayer = 9;
// The layer of invisible triggers, like the air in rooms. Taps pass through it.
inline constexpr int UntouchableLayer = 10;
// The layer of small things, which players without high quality do not see from afar.
inline constexpr int SmallThingsLayer = 11;
// The layer of roofs, which only the player's camera does not pass.
inline constexpr int CanopyLayer = 13;
// The layer of the outlines of things; see Site::AsThing.
inline constexpr int OutlineLayer = 16;
// The layer of the hills' ground, which the camera of a player on foot does not pass.
inline constexpr int HillsLayer = 15;

// Collects the shapes of a building in a few meshes.
struct Building {
    explicit Building(Engine::SceneNode& node)
        : Node(node) {}

    // Creates the meshes. Returns the renderer of the parts that take the house's colour, or none.
    Engine::Handle<Engine::Renderer> Finish(const Engine::Color& color = Engine::Color::White);

    Engine::SceneNode& Node;
    // Everything outdoors, where snow may settle.
    MeshBuilder Outside;
    // What is outdoors around the house, such as steps and a deck. It stays where the camera looks through
    // the outer walls.
    MeshBuilder Around;
    // Outdoor parts that are tinted with the house's colour: white parts get exactly that.
    MeshBuilder Walls;
    // Everything indoors, in the warm light of rooms.
    MeshBuilder Rooms;
    MeshBuilder Panes;

    // The inner side of the outer walls in one plane, with all that hangs there.
    struct InnerSide {
        Engine::Plane Walls;
        MeshBuilder Model;
    };

    std::deque<InnerSide> InnerSides;

    // What stands in the building or hangs there; see Site::AsThing.
    std::deque<Thing> Things;

    // Adds the outlines of the things. A building that isn't finished needs this.
    void AddOutlines() const;

    // The inner side of the walls in this plane, which faces the room.
    MeshBuilder& InnerSideOf(const Engine::Plane& walls);
};

// A local coordinate frame in a building, which adds shapes to one of the building's meshes. Things face -z.
// Functions that add a shape return the frame itself, so that calls can be chained.
class Site {
public:
    explicit Site(Building& building)
        : _building(&building)
        , _model(&building.Outside) {}

    // A frame that is moved and then turned about its y axis, relative to this one.
    Site At(const Engine::Vector3& position, float degrees = 0) const;
    // A frame that is rotated relative to this one, with angles in degrees.
    Site Tilted(const Engine::Vector3& euler) const;

    // The same frame, whose shapes and colliders belong to one thing that stands at its origin. The player's
    // camera leaves the thing out whole where it would cover most of him or fill the view.
    Site AsThing(Noticed noticed = Noticed::ByOutline) const;
    // The same frame, whose shapes hang in a room on a wall at z = 0 that faces -z. The player's camera
    // leaves them out where it looks through the wall from behind. What hangs on a thing belongs to that.
    Site OnWall() const;
    // The same frame, whose colliders are those of a room's outer wall in this colour.
    Site Painted(const Engine::Color32& color) const;

    // The same frame, with shapes added to another mesh of the building.
    Site Outside() const { return With(_building->Outside); }

    Site Around() const { return With(_building->Around); }

    Site Walls() const { return With(_building->Walls); }

    Site Rooms() const { return With(_building->Rooms); }

    Site Panes() const { return With(_building->Panes); }

    // --- Shapes ---

    // Adds a box between two opposite corners.
    const Site& Box(const Engine::Color32& color, const Engine::Vector3& from, const Engine::Vector3& to,
        float bevel = 0.02f) const;
    // Adds a shape with six faces: see MeshBuilder::Corners.
    const Site& Hexahedron(
        const Engine::Color32& color, MeshBuilder::Corners corners, float bevel = 0.02f) const;
    // Adds a lathe shape around the frame's y axis: see MeshBuilder::AddLathe.
    const Site& Lathe(const Engine::Color32& color, std::initializer_list<Engine::Vector2> outline,
        int segments = 14) const;
    // Adds a cylinder around the y axis between two heights.
    const Site& Cylinder(const Engine::Color32& color, float radius, float from, float to,
        float bevel = 0.02f, int segments = 14) const;
    // Adds an ellipsoid around the frame's origin. `radii` are half its size along each axis.
    const Site& Ellipsoid(
        const Engine::Color32& color, const Engine::Vector3& radii, int segments = 12) const;
    // Adds a flat rectangle: see MeshBuilder::AddSheet.
    const Site& Sheet(const Engine::Vector3& corner, const Engine::Vector3& right, const Engine::Vector3& up,
        const Engine::Color32& color, const EdgeShade& shade = {},
        std::span<const Engine::Rect> holes = {}) const;

    // --- Colliders ---

    // Adds an invisible box collider between two opposite corners.
    const Site& Solid(const Engine::Vector3& from, const Engine::Vector3& to, int layer = 0) const;

    // Adds invisible colliders that fill a cylinder around the y axis between two heights.
    const Site& SolidCylinder(float radius, float from, float to, int layer = 0) const;

    // Adds an invisible box between two opposite corners that stops only the player's camera. Roofs over
    // rooms need it, since nobody else can reach them.
    const Site& Canopy(const Engine::Vector3& from, const Engine::Vector3& to) const;

    // Adds a box with a collider.
    const Site& SolidBox(const Engine::Color32& color, const Engine::Vector3& from, const Engine::Vector3& to,
        float bevel = 0.02f) const {
        return Box(color, from, to, bevel).Solid(from, to);
    }

    // --- Objects ---

    // Adds an object at the frame's origin, with its rotation.
    Engine::SceneNode& AddNode(std::string name) const;

private:
    Site With(MeshBuilder& model) const;
    // The mesh that the next shape is added to.
    MeshBuilder& Model() const;
    // Makes a collider one of the outer wall or the thing that the frame belongs to, if any.
    void MarkCollider(Engine::SceneNode& node) const;

    Building* _building;
    MeshBuilder* _model;
    Thing* _thing = nullptr;
    std::optional<Engine::Color> _wallColor;
    Engine::Vector3 _position;
    Engine::Quaternion _rotation{1, 0, 0, 0};
};

// Adds a child that shows the mesh. Large meshes get simplified versions for the distance.
Engine::MeshRenderer& Show(Engine::SceneNode& parent, std::string name, const MeshBuilder& model,
    Engine::Ref<Engine::Material> material);

// The same as Site::AsThing for an object with all that is below it. It must be complete and in its place.
void AsThing(Engine::SceneNode& object, Noticed noticed = Noticed::ByOutline);

// The material for all meshes in rooms that have this colour. They have the light of rooms, and no snow.
Engine::Ref<Engine::Material> IndoorPaint(const Engine::Color32& color = Engine::Color32(255, 255, 255));

// Gives everything below an object such materials.
void MoveIndoors(Engine::SceneNode& things);

}
