/*
 * Switches a wheel's smoke and skid trail by the car's sideways speed at each physics step, and
 * fades the trail after a slide.
 */
#include "things/vehicles/driving/SkidMarks.h"

#include "engine/core/Clock.h"
#include "things/vehicles/driving/Driving.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

using namespace Engine;

void SkidMarks::OnCreated() {
    _skidMark = Get<TrailRenderer>();
    _smoke = Get<ParticleSystem>();
    _skidMark->SetEmitting(false);
    SetStrength(1);
    // Hands both effects to the controller as well as keeping them here.
    carController->AddSmokeParticleSystems(_smoke);
    carController->AddSkidTrailRenderers(_skidMark);
}

void SkidMarks::OnEnabled() {
    _skidMark->SetEnabled(true);
}

void SkidMarks::OnDisabled() {
    _skidMark->SetEnabled(false);
}

void SkidMarks::OnPhysicsStep() {
    using State = SphereVehicleController::State;
    // Leaves the effects alone, so that this step doesn't override the remote animation.
    if (carController->Current() == State::RemoteControlled)
        return;
    if (carController->Current() == State::NotControlled) {
        _smoke->Stop();
        _skidMark->Clear();
        SetStrength(1);
        return;
    }
    const bool isSliding =
        carController->grounded() && std::abs(carController->CarVelocity().x) > SlidingSpeed;
    _skidMark->SetEmitting(isSliding);
    if (isSliding) {
        // A new slide ends a fade that is under way and brings back full opacity.
        _fadeOutSpeed = 0;
        SetStrength(1);
        _smoke->Play();
    } else {
        Fade();
        _smoke->Stop();
    }
}

void SkidMarks::Fade() {
    // Fading takes two seconds; after one second the opacity is 0.5.
    _fadeOutSpeed += Clock::FrameDuration() * 0.5f;
    SetStrength(1 - Clamp01(_fadeOutSpeed));
    // The trail has a single opacity, so old marks would reappear with the next slide if they
    // weren't removed.
    if (_fadeOutSpeed > 1)
        _skidMark->Clear();
}

void SkidMarks::SetStrength(float strength) const {
    _skidMark->OwnMaterial().SetMainColor(Color::Black.WithAlpha(strength));
}

}
