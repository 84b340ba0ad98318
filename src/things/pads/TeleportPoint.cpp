#include "things/pads/TeleportPoint.h"

#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

using namespace Engine;

namespace {

// A player on a seat is a child of it.
bool IsSeated(const CharacterMotor& motor) {
    return motor.Node().Parent();
}

}

// Keeps the pad busy and the player in place for its lifetime, so that he can walk again however the teleport
// ends, unless he has taken a seat meanwhile.
class TeleportPoint::Standstill {
public:
    Standstill(TeleportPoint& pad, Handle<CharacterMotor> motor)
        : _pad(pad)
        , _motor(std::move(motor)) {
        _motor->SetEnabled(false);
        _pad._teleporting = true;
    }

    Standstill(const Standstill&) = delete;
    Standstill& operator=(const Standstill&) = delete;

    ~Standstill() {
        if (_motor && !IsSeated(*_motor))
            _motor->SetEnabled(true);
        _pad._teleporting = false;
    }

private:
    TeleportPoint& _pad;
    const Handle<CharacterMotor> _motor;
};

void TeleportPoint::OnStarted() {
    AAudioTrigger::OnStarted();
    _transitionService = Utils::ServiceLocator::Get<Transitions::TransitionService>();
}

void TeleportPoint::PlayAudio() {
    if (_audioData)
        AudioService()->PlayAudioEffect(*_audioData);
}

void TeleportPoint::OnTriggerEntered(Collider& collider) {
    if (collider.Node().Tag() == "Player" && !_teleporting)
        Teleport(collider.Get<CharacterMotor>()).Forget();
}

Task<> TeleportPoint::Teleport(Handle<CharacterMotor> motor) {
    Task<> covered = CompletedTask();
    Task<> clear = CompletedTask();
    if (_transitionService->HasEffect()) {
        // Only the effect holds the sources from here on: if it drops them, the waits below end with them.
        const TaskSource<> fadeOut;
        const TaskSource<> fadeIn;
        covered = fadeOut.Task();
        clear = fadeIn.Task();
        _transitionService->Transit(fadeOut, fadeIn);
    }
    const Standstill standstill(*this, motor);
    PlayAudio();
    co_await covered;
    // The world may have been unloaded meanwhile, or the player may have taken a seat.
    if (!motor || !_destination || IsSeated(*motor))
        co_return;
    motor->Transform().SetPosition(_destination->Transform().Position());
    co_await clear;
}

}
