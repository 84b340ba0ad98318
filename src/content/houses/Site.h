#pragma once

#include "content/Model.h"
#include "content/Shapes.h"

namespace Content {

// What the player's view does not go through: walls, floors and roofs of houses.
inline constexpr int WallLayer = 9;
// What taps go through: the air in rooms.
inline constexpr int UntouchableLayer = 10;
// What is left out in the distance for players who don't want high quality.
inline constexpr int SmallThingsLayer = 11;
// What only the view does not go through: the leaves of trees.
inline constexpr int LeavesLayer = 13;

// A building on its way. What it is made of goes into a few models, by how they look.
struct Building {
    explicit Building(Engine::SceneNode& node)
        : Node(node) {}

    // Shows everything. Gives the renderer of what takes the house's colour, or none.
    Engine::Handle<Engine::Renderer> Finish(const Engine::Color& color = Engine::Color::White);

    Engine::SceneNode& Node;
    // Under the open sky, where snow may fall.
    Model Outside;
    // The same, in the house's colour: white is exactly that.
    Model Walls;
    Model Rooms;
    Model Panes;
};

// A place in a building, from which its shapes are measured. The front of things is on the side of -z.
class Site {
public:
    explicit Site(Building& building)
        : _building(&building)
        , _model(&building.Outside) {}

    Site At(const Engine::Vector3& position, float degrees = 0) const;
    Site Tilted(const Engine::Vector3& euler) const;

    Site Outside() const { return With(_building->Outside); }

    Site Walls() const { return With(_building->Walls); }

    Site Rooms() const { return With(_building->Rooms); }

    Site Panes() const { return With(_building->Panes); }

    // --- Shapes ---

    // From one corner to the opposite one.
    const Site& Box(const Engine::Color32& color, const Engine::Vector3& from, const Engine::Vector3& to,
        float softness = 0.02f) const;
    const Site& Body(const Engine::Color32& color, Model::Corners corners, float softness = 0.02f) const;
    // See Model::AddTurned.
    const Site& Turned(const Engine::Color32& color, std::initializer_list<Engine::Vector2> outline,
        int segments = 14) const;
    // A round post, or a disc.
    const Site& Round(const Engine::Color32& color, float radius, float from, float to,
        float softness = 0.02f, int segments = 14) const;
    // Half its size along each axis, around this place.
    const Site& Egg(const Engine::Color32& color, const Engine::Vector3& radii, int segments = 12) const;
    const Site& Sheet(const Engine::Vector3& corner, const Engine::Vector3& right, const Engine::Vector3& up,
        const Engine::Color32& color, const EdgeShade& shade = {},
        std::span<const Engine::Rect> holes = {}) const;

    // --- What others run into ---

    const Site& Solid(const Engine::Vector3& from, const Engine::Vector3& to, int layer = 0) const;

    // A box that is also solid.
    const Site& Block(const Engine::Color32& color, const Engine::Vector3& from, const Engine::Vector3& to,
        float softness = 0.02f) const {
        return Box(color, from, to, softness).Solid(from, to);
    }

    // --- Objects ---

    // Adds an object that stands here.
    Engine::SceneNode& AddNode(std::string name) const;

private:
    Site With(Model& model) const;

    Building* _building;
    Model* _model;
    Engine::Vector3 _position;
    Engine::Quaternion _rotation{1, 0, 0, 0};
};

// Shows a model on an object of its own.
Engine::MeshRenderer& Show(
    Engine::SceneNode& parent, std::string name, const Model& model, Engine::Ref<Engine::Material> material);

// The material of models in rooms, where no snow falls.
Engine::Ref<Engine::Material> IndoorPaint();

}
