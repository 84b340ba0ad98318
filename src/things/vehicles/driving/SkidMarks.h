#pragma once

#include "things/vehicles/driving/SphereVehicleController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

// Shows smoke and black marks behind a rear wheel of a sliding car. The marks fade once the car has stopped
// sliding. The object is on the ground and has a TrailRenderer and a ParticleSystem. While another player
// drives, RemoteCarAnimator controls both.
class SkidMarks final : public Engine::Component {
public:
    Engine::Handle<SphereVehicleController> carController;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPhysicsStep() override;

private:
    // Opacity from 0 to 1.
    void SetStrength(float strength) const;
    void Fade();

    Engine::Handle<Engine::TrailRenderer> _skidMark;
    Engine::Handle<Engine::ParticleSystem> _smoke;
    // Grows from 0 to 1 while the marks fade.
    float _fadeOutSpeed = 0;
};

}
