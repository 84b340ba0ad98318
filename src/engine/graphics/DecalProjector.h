#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

// Projects a decal from above onto the ground, steps included: by default a soft round shadow, as under a
// figure. It covers everything within a box around its object except skinned meshes, and fades towards the
// top and bottom of the box.
class DecalProjector final : public Renderer {
public:
    // The size of the box, in the object's units.
    Vector3 _size{1, 2, 1};

    DecalProjector() { SetCastsShadows(false); }

    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

private:
    Matrix4 Placement() const;
};

}
