#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/Shader.h"
#include "things/vehicles/driving/SphereVehicleController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Writes a vehicle's speed into a global shader parameter, for the snow on its tyres. With several vehicles,
// the last update counts.
class SnowTire final : public Engine::Component {
public:
    Engine::Handle<SphereVehicleController> _car;

    void OnFrame() override {
        static const int SPEED = Engine::ShaderPropertyId("_Speed");
        Engine::Part<Engine::ShaderGlobals>().SetFloat(SPEED, _car->Speed());
    }
};

}
