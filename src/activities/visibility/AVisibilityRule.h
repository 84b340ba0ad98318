#pragma once

#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::VisibilityRules {

// Decides whether a scene object is active.
class AVisibilityRule : public Engine::Counted {
public:
    // Starts to activate and deactivate this object.
    virtual void Init(Engine::SceneNode& target) = 0;

    // Stops doing so. The object keeps its state.
    virtual void Dispose() = 0;
};

}
