#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

// A building with rooms, on the object that has all of the building below it. For a player in the rooms, the
// camera looks through the outer side. Where the building would hide a player outside, the camera leaves it
// out whole.
class Shell final : public Component {
public:
    std::vector<Handle<Renderer>> _outerSide;
    // What always stays, like steps and a deck; may be none.
    Handle<Renderer> _ground;

    Vector3 Place() const { return Transform().Position(); }
};

// Marks what is on its object and below as scenery that stands alone, like a tree or a house without rooms.
// A camera leaves it out whole where it would hide the player. If it is a part of a larger mesh, only its
// colliders are marked; see ClearView.
class StandingThing final : public Component {
public:
    // The thing's place in the space of the parent object, which is also that of its mesh.
    Vector3 _foot;
    // The colour of a wall in the light of its room; none for other things. See ClearView.
    std::optional<Color> _wallColor;

    Vector3 Place() const { return Transform().Parent()->ToWorld(_foot); }
};

}
