#include "things/houses/Buzzer.h"

#include "foundation/services/ServiceLocator.h"
#include "session/features/EntityFeature.h"

namespace Quenlow::Zimbary::Gameplay::House {

void Buzzer::OnStarted() {
    _connectionController = Utils::ServiceLocator::Get<Connection::ConnectionController>();
    if (_buzz)
        _buzz->GetForComponent(*this, CurrentCollisionData())
            ->Performed()
            .Subscribe(this, &Buzzer::PlaySound);
}

std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Buzzer::Commands() {
    if (!_buzz)
        return {};
    return {_buzz->GetForComponent(*this, CurrentCollisionData())};
}

void Buzzer::PlaySound() {
    _connectionController->Connection()->Entity->SendAudioSourceUpdate(_entity->Id(), _audioId, Owner());
}

}
