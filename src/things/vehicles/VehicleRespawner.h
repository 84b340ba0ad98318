#pragma once

#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Stands beside a WorldRespawner, below the world, and does the same for whoever falls in a vehicle. The
// local player's own vehicle goes, so that he can call it again.
class VehicleRespawner final : public Engine::Component {
public:
    void OnTriggerEntered(Engine::Collider& collider) override;
};

}
