#pragma once

#include "engine/graphics/Shell.h"

#include <limits>
#include <map>

namespace Content {

// The rough shape of a thing, by which the player's camera knows what is in its way: a stack of boxes.
class Outline {
public:
    // The boxes are parallel to the axes of this frame in the thing's building or object.
    explicit Outline(const Engine::Vector3& position = {}, const Engine::Quaternion& rotation = {1, 0, 0, 0})
        : _position(position)
        , _rotation(rotation) {}

    // Extends the shape by a triangle of the thing's surface.
    void Add(const Engine::Vector3& a, const Engine::Vector3& b, const Engine::Vector3& c);

    // Adds an object with the boxes to the building or object.
    Engine::SceneNode& AddTo(Engine::SceneNode& parent) const;

private:
    struct Slice {
        Engine::Vector3 Low{std::numeric_limits<float>::max()};
        Engine::Vector3 High{std::numeric_limits<float>::lowest()};
        // The area of the surface in this slice.
        float Surface = 0;
    };

    Engine::Vector3 _position;
    Engine::Quaternion _rotation;
    // From the lowest to the highest.
    std::map<int, Slice> _slices;
};

// How the player's camera notices that a thing is in its way: by an outline of its shapes or, for walls with
// doorways, by their colliders on the layer of walls.
enum class Noticed { ByOutline, ByColliders };

// What the player's camera can leave out whole from the meshes of a building.
struct Thing {
    // Its place in the building; see StandingThing.
    Engine::Vector3 Foot;
    std::optional<Outline> Shape;
};

}
