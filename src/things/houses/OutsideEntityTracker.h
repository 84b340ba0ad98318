#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Knows whether the local player is in the house. Its object needs triggers that fill the rooms. They must
// not reach through the walls, where they would find a player who stands outside.
class OutsideEntityTracker final : public Engine::Component {
public:
    bool LocalPlayerIsInside() const { return _touchedTriggers > 0; }

    void OnTriggerEntered(Engine::Collider& collider) override { Update(collider, 1); }

    void OnTriggerLeft(Engine::Collider& collider) override { Update(collider, -1); }

private:
    // Only the local player's capsule has this tag.
    void Update(const Engine::Collider& collider, int change) {
        if (collider.Node().Tag() == "Player")
            _touchedTriggers += change;
    }

    int _touchedTriggers = 0;
};

}
