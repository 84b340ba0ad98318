#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// Base of the components that correct the position of the virtual camera on the same object, for example to
// keep it out of walls.
class CameraLimit : public Component {
public:
    // Returns the position to use for a camera that would look at the target from this one. The camera keeps
    // its heading there.
    virtual Vector3 Limit(const Vector3& position, const Vector3& target, float seconds) = 0;
};

}
