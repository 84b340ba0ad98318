#pragma once

#include "engine/graphics/Mesh.h"

namespace Engine {

// Simple shapes around the origin: Part<Primitives>(). Each mesh is made once and then shared.
class Primitives {
public:
    // One unit along each side.
    const Ref<Mesh>& Box();
    // One unit across.
    const Ref<Mesh>& Sphere();
    // One unit across and two high.
    const Ref<Mesh>& Capsule();
    // One unit across and one high.
    const Ref<Mesh>& Cylinder();
    // One unit along each side, facing up.
    const Ref<Mesh>& Plane();

private:
    Ref<Mesh> _box;
    Ref<Mesh> _sphere;
    Ref<Mesh> _capsule;
    Ref<Mesh> _cylinder;
    Ref<Mesh> _plane;
};

// A capsule that stands upright. The height includes both caps.
Ref<Mesh> MakeCapsule(float radius, float height);

}
