#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

// Marks what is on its object and below as scenery that a camera leaves out whole where it would hide the
// player, like a tree or a lamp. Of a thing in a larger mesh, only the colliders are marked; see ClearView.
class StandingThing final : public Component {
public:
    // The thing's place in the space of the parent object, which is also that of its mesh. By its place, a
    // camera tells it from other things.
    Vector3 _foot;

    Vector3 Place() const {
        const Engine::Transform* const parent = Transform().Parent();
        return parent ? parent->ToWorld(_foot) : _foot;
    }
};

// Marks the collider of what hangs on the inner side of an outer wall. Its object is on the wall, and its -z
// points into the room.
class WallHanging final : public Component {};

// Marks an object around a building, like a bench in its garden. It stays when the building is left out.
class AroundShell final : public Component {};

// Marks the colliders of an outer wall of a building with rooms.
class OuterWall final : public Component {
public:
    // The colour of the wall's inner side, in the light of its room.
    Color _color;
};

// A building with rooms, on the object that has all of the building below it. A camera outside of the rooms
// can look into them.
class Shell final : public Component {
public:
    // What is on the inner side of outer walls: the plane of the walls, in the space of the building, faces
    // the room.
    struct InnerSide {
        Handle<Renderer> Part;
        Plane Walls;
    };

    std::vector<Handle<Renderer>> _outerSide;
    std::vector<InnerSide> _innerSides;
    // What stays when the building is left out, like steps and a deck; may be none.
    Handle<Renderer> _ground;

    Vector3 Place() const { return Transform().Position(); }

    // Whether a camera at this place looks through a part of the building to see the rooms: through the outer
    // side, and through the walls that it is behind.
    bool IsLookedThrough(const Component& part, const Vector3& eye) const {
        if (part.Get<WallHanging>())
            return part.Transform().ToLocal(eye).z > 0;
        const auto isPart = [&](const Handle<Renderer>& one) { return one.Get() == &part; };
        const auto side = std::ranges::find_if(_innerSides, isPart, &InnerSide::Part);
        if (side != _innerSides.end())
            return side->Walls.DistanceTo(Transform().ToLocal(eye)) < 0;
        return std::ranges::any_of(_outerSide, isPart);
    }
};

}
