#pragma once

#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::VisibilityRules {

// Decides whether a scene object is there.
class AVisibilityRule : public Engine::Counted {
public:
    // From now on the rule switches this object.
    virtual void Init(Engine::SceneNode& target) = 0;

    // Leaves the object as it is.
    virtual void Dispose() = 0;
};

}
