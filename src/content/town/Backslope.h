#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace Engine {
class Rigidbody;
}

namespace Content {

// Keeps cars from driving up a slope: it slows down each vehicle in its trigger and pushes it back along the
// object's +x.
class Backslope final : public Engine::Component {
public:
    void OnTriggerEntered(Engine::Collider& collider) override;
    void OnTriggerLeft(Engine::Collider& collider) override;
    void OnPhysicsStep() override;

private:
    // The bodies of all colliders in the trigger; a body with several colliders is listed once for each.
    std::vector<Engine::Handle<Engine::Rigidbody>> _bodies;
};

}
