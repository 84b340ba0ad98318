/*
 * Passes the values of two UI controls to code that asks for an avatar's velocity and ground
 * contact. The change events overwrite the stored values, and the getters return the latest ones.
 */
#pragma once

#include "avatar/IGroundingInfoProvider.h"
#include "avatar/IVelocityProvider.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace Quenlow::Zimbary {

// Sets an avatar's speed and ground contact by a slider and a toggle, to preview its animations.
class UIAnimationController final : public Engine::Component,
                                    public Gameplay::Animation::IVelocityProvider,
                                    public IGroundingInfoProvider {
public:
    Engine::Handle<Engine::Slider> _speedSlider;
    Engine::Handle<Engine::Toggle> _groundToggle;

    Engine::Vector3 Velocity() const override { return _velocity; }

    Zimbary::GroundingInfo GroundingInfo() const override { return _groundingInfo; }

    void OnCreated() override {
        _speedSlider->Changed().Subscribe(this, &UIAnimationController::SetSpeed);
        _groundToggle->Changed().Subscribe(this, &UIAnimationController::SetGrounded);
        // The event tells only of later changes, so the toggle's first value is read here. The
        // speed stays 0 until the slider reports a change.
        SetGrounded(_groundToggle->Value());
    }

private:
    // The speed runs along x: 3 gives (3, 0, 0).
    void SetSpeed(float speed) { _velocity = {speed, 0, 0}; }

    void SetGrounded(bool isGrounded) { _groundingInfo = {isGrounded, SurfaceType::Default}; }

    Engine::Vector3 _velocity{0};
    Zimbary::GroundingInfo _groundingInfo;
};

}
