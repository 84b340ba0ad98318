#include "things/houses/devices/Elevator.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::House {

void Elevator::OnPerformed() {
    Utils::ServiceLocator::Get<Player::PlayerService>()->TeleportLocalPlayerToPosition(
        _target->Position(), _target->Forward());
}

}
