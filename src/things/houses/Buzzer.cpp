#include "things/houses/Buzzer.h"

#include "foundation/services/ServiceLocator.h"
#include "session/features/EntityFeature.h"

namespace Quenlow::Zimbary::Gameplay::House {

void Buzzer::OnStarted() {
    ASingleCommandEntity::OnStarted();
    _connectionController = Utils::ServiceLocator::Get<Connection::ConnectionController>();
}

void Buzzer::PlaySound() {
    if (const auto& connection = _connectionController->Connection())
        connection->Entity->SendAudioSourceUpdate(_entity->Id(), _audioId, Owner());
}

}
