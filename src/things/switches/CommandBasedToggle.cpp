#include "things/switches/CommandBasedToggle.h"

#include "session/connection/ConnectionController.h"
#include "session/features/ModeFeature.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

using namespace Engine;

void CommandBasedToggle::OnStarted() {
    Enabled = true;
    // The connection may have ended while the world was loading.
    if (const auto& connection = Utils::ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        _feature = connection->Mode;
    ASingleCommandEntity::OnStarted();
}

std::vector<Ref<Entities::Clickable::InteractionCommand>> CommandBasedToggle::Commands() {
    if (Enabled)
        return ASingleCommandEntity::Commands();
    _onDisabledCommand.Raise();
    return {};
}

void CommandBasedToggle::OnPerformed() {
    SetToggleState(!_receivers.empty() && _receivers.front()->Mode() == 0 ? 1 : 0);
}

void CommandBasedToggle::SetToggleState(int state) {
    for (const Handle<InteractionReceiver>& receiver : _receivers)
        _feature->SendInteractableModeChange(receiver->Id(), state, Owner());
}

}
