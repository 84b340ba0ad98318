#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Tells whether the local player is in the house. Its object has a trigger that fills the rooms.
class OutsideEntityTracker final : public Engine::Component {
public:
    bool LocalPlayerIsInside() const { return _localPlayerIsInside; }

    void OnTriggerEntered(Engine::Collider& collider) override { Update(collider, true); }

    void OnTriggerLeft(Engine::Collider& collider) override { Update(collider, false); }

private:
    // Of all players, only the local one's capsule has the tag.
    void Update(const Engine::Collider& collider, bool isInside) {
        if (collider.Node().Tag() == "Player")
            _localPlayerIsInside = isInside;
    }

    bool _localPlayerIsInside = false;
};

}
