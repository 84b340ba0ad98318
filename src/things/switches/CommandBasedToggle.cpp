#include "things/switches/CommandBasedToggle.h"

#include "session/connection/ConnectionController.h"
#include "session/features/ModeFeature.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

using namespace Engine;

void CommandBasedToggle::OnStarted() {
    Enabled = true;
    _feature = Utils::ServiceLocator::Get<Connection::ConnectionController>()->Connection()->Mode;
    _toggleCommand->GetForComponent(*this, CurrentCollisionData())
        ->Performed()
        .Subscribe(this, &CommandBasedToggle::Toggle);
}

std::vector<Ref<Entities::Clickable::InteractionCommand>> CommandBasedToggle::Commands() {
    if (Enabled)
        return {_toggleCommand->GetForComponent(*this, CurrentCollisionData())};
    _onDisabledCommand.Raise();
    return {};
}

void CommandBasedToggle::Toggle() {
    SetToggleState(!_receivers.empty() && _receivers.front()->Mode() == 0 ? 1 : 0);
}

void CommandBasedToggle::SetToggleState(int state) {
    for (const Handle<InteractionReceiver>& receiver : _receivers)
        _feature->SendInteractableModeChange(receiver->Id(), state, Owner());
}

}
