#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Knows whether the local player is in the house. Its object needs a trigger that fills the rooms.
class OutsideEntityTracker final : public Engine::Component {
public:
    bool LocalPlayerIsInside() const { return _localPlayerIsInside; }

    void OnTriggerEntered(Engine::Collider& collider) override { Update(collider, true); }

    void OnTriggerLeft(Engine::Collider& collider) override { Update(collider, false); }

private:
    // Only the local player's capsule has this tag.
    void Update(const Engine::Collider& collider, bool isInside) {
        if (collider.Node().Tag() == "Player")
            _localPlayerIsInside = isInside;
    }

    bool _localPlayerIsInside = false;
};

}
