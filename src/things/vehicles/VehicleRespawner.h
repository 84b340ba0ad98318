#pragma once

#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// The trigger below the world that catches vehicles, beside a WorldRespawner. It respawns the local player if
// he sits in the fallen vehicle, and removes his own vehicle so that he can request it again.
class VehicleRespawner final : public Engine::Component {
public:
    void OnTriggerEntered(Engine::Collider& collider) override;
};

}
