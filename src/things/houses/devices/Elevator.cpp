#include "things/houses/devices/Elevator.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::House {

void Elevator::OnStarted() {
    if (_command)
        _command->GetForComponent(*this, CurrentCollisionData())
            ->Performed()
            .Subscribe(this, &Elevator::Ride);
}

std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Elevator::Commands() {
    if (!_command)
        return {};
    return {_command->GetForComponent(*this, CurrentCollisionData())};
}

void Elevator::Ride() {
    Utils::ServiceLocator::Get<Player::PlayerService>()->TeleportLocalPlayerToPosition(
        _target->Position(), _target->Forward());
}

}
