#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"

namespace Engine {

// Draws a part of a building's outer side. One camera can look through it; its shadow and the pictures of all
// other cameras stay as they are.
class ShellRenderer final : public MeshRenderer {
public:
    // No camera looks through the part if this is none.
    Handle<Camera> _hiddenFrom;

    void AddTo(Picture& picture) override {
        // Only the picture of a camera lists visible renderers, not that of the shadows.
        const bool isShadow = picture.Seen.empty();
        if (isShadow || _hiddenFrom.Get() != &picture.Camera())
            MeshRenderer::AddTo(picture);
    }
};

// The outer side of a building with rooms, on the object that also has all else of the building below it. A
// camera looks through it from the rooms. It leaves out the whole building where that would hide a player
// outside.
class Shell final : public Component {
public:
    std::vector<Handle<ShellRenderer>> _parts;
    // What always stays, like steps and a deck; may be none.
    Handle<Renderer> _ground;

    Vector3 Place() const { return Transform().Position(); }

    // Hides the shell from this camera; from none if it is null.
    void HideFrom(const Handle<Camera>& camera) {
        for (const Handle<ShellRenderer>& part : _parts)
            part->_hiddenFrom = camera;
    }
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
