#pragma once

#include "things/vehicles/driving/SphereVehicleController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Stands behind a rear wheel, on the ground, with a trail and smoke: black marks that fade once the car has
// stopped sliding. While somebody else drives, the car shows the two by itself.
class SkidMarks final : public Engine::Component {
public:
    Engine::Handle<SphereVehicleController> carController;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPhysicsStep() override;

private:
    // From 1, opaque, to 0.
    void SetStrength(float strength) const;
    void Fade();

    Engine::Handle<Engine::TrailRenderer> _skidMark;
    Engine::Handle<Engine::ParticleSystem> _smoke;
    // How far the marks have faded.
    float _fadeOutSpeed = 0;
};

}
