#include "things/switches/CommandBasedToggle.h"

#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

using namespace Engine;
using Entities::EntityId;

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
        _feature->SendInteractableModeChange(receiver->Id(), state, _owner);
}

void CommandBasedToggle::RegisterEntity(const std::string& id) {
    const std::string current = _entity->Id().ToString();
    if (current.find('_') == std::string::npos)
        _entity->Register(EntityId(id + "_" + current)).Forget();
}

}
