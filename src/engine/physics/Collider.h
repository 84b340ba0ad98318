#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// A shape that other colliders hit. A trigger only reports which colliders enter and leave it.
class Collider : public Component {
public:
    bool IsTrigger() const { return _isTrigger; }

    virtual void SetTrigger(bool isTrigger) { _isTrigger = isTrigger; }

private:
    bool _isTrigger = false;
};

// Where a ray, or a shape that was cast, met a collider.
struct RaycastHit {
    Vector3 Point;
    // Points away from the surface.
    Vector3 Normal;
    // Distance from the start of the cast.
    float Distance = 0;
    Handle<Engine::Collider> Collider;
};

}
