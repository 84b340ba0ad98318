#include "things/houses/devices/CCTVInteraction.h"

namespace Quenlow::Zimbary::Gameplay::House {

void CCTVInteraction::OnStarted() {
    Enabled = true;
    _channelCommand->GetForComponent(*this, CurrentCollisionData())
        ->Performed()
        .Subscribe(this, &CCTVInteraction::Press);
}

std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> CCTVInteraction::Commands() {
    if (Enabled)
        return {_channelCommand->GetForComponent(*this, CurrentCollisionData())};
    _onDisabledCommand.Raise();
    return {};
}

}
