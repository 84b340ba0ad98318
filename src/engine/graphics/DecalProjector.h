#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

// Paints on the ground, steps included, from above: at first a soft round shadow, as under a figure. It
// covers what lies within a box around its object, fades towards the box's top and bottom, and leaves out
// figures: skinned meshes.
class DecalProjector final : public Renderer {
public:
    // Of the box, in the object's units.
    Vector3 _size{1, 2, 1};

    DecalProjector() { SetCastsShadows(false); }

    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

private:
    Matrix4 Placement() const;
};

}
