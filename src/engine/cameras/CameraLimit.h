#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// Has the last word on where the virtual camera beside it looks from.
class CameraLimit : public Component {
public:
    // Gives the place for a camera that wants to look at the target from this position.
    virtual Vector3 Limit(const Vector3& position, const Vector3& target, float seconds) = 0;
};

}
