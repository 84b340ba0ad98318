#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace Engine {
class Rigidbody;
}

namespace Content {

// A slope that cars don't get up: whatever drives into the object's trigger slows down and comes back along
// the object's +x.
class Backslope final : public Engine::Component {
public:
    void OnTriggerEntered(Engine::Collider& collider) override;
    void OnTriggerLeft(Engine::Collider& collider) override;
    void OnPhysicsStep() override;

private:
    // One for each collider in the trigger.
    std::vector<Engine::Handle<Engine::Rigidbody>> _bodies;
};

}
