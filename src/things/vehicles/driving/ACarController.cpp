#include "things/vehicles/driving/ACarController.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle {

void ACarController::OnDestroyed() {
    if (_state == State::LocalControlled)
        _inputActions->VehicleControls().Disable();
    _inputActions = nullptr;
}

void ACarController::ChangeState(State state) {
    if (state == _state)
        return;
    if (_state == State::LocalControlled) {
        StopDriving();
        _inputActions->VehicleControls().Horn().Performed().Unsubscribe(this, &ACarController::PlayHorn);
        _inputActions->VehicleControls().Disable();
    }
    if (_state != State::NotControlled)
        _sfxResolver->StopSfx();

    switch (state) {
    case State::NotControlled:
        if (_carAnimator)
            _carAnimator->StopAnimation();
        break;
    case State::LocalControlled:
        StartDriving();
        _inputActions->VehicleControls().Horn().Performed().Subscribe(this, &ACarController::PlayHorn);
        _inputActions->VehicleControls().Enable();
        _carAnimator = this;
        _sfxResolver = this;
        _sfxResolver->StartSfx();
        break;
    case State::RemoteControlled:
        _carAnimator = _remoteCarAnimator.get();
        _sfxResolver = _remoteCarSfxResolver.get();
        _sfxResolver->StartSfx();
        break;
    }
    _state = state;
}

}
