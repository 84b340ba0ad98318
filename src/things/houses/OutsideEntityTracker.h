#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/SceneNode.h"
#include "physics/Physics.h"

#include <array>

namespace Quenlow::Zimbary::Gameplay::House {

// Knows what is in the house, and whether the local player is. Its object needs triggers that fill the rooms.
// They must not reach through the walls, where they would find a player who stands outside.
class OutsideEntityTracker final : public Engine::Component {
public:
    bool LocalPlayerIsInside() const { return _touchedTriggers > 0; }

    // Whether a thing at this place is in a room or hangs on its wall.
    bool Holds(const Engine::Vector3& place) const {
        constexpr float Margin = 0.05f;
        std::array<Engine::Handle<Engine::Collider>, 1> room;
        return Engine::Physics::OverlapSphere(place, Margin, room,
                   {.Triggers = Engine::Triggers::Included,
                       .Accepts = [this](Engine::Collider& part) { return &part.Node() == &Node(); }}) > 0;
    }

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
