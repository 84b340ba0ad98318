#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// A shape that others run into, or, as a trigger, notice.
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
    // Away from the surface.
    Vector3 Normal;
    // From where the cast began.
    float Distance = 0;
    Handle<Engine::Collider> Collider;
};

}
