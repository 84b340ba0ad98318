#pragma once

#include "session/features/ModeFeature.h"
#include "things/property/AOwnedPart.h"
#include "things/switches/InteractionReceiver.h"
#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A switch that players tap. Each tap requests the other mode for all its receivers; a tap before the
// server's answer requests the same mode again.
class CommandBasedToggle final : public Entities::Clickable::ASingleCommandEntity<Entities::AOwnedPart> {
public:
    // The first receiver's mode decides whether all are switched on or off.
    std::vector<Engine::Handle<InteractionReceiver>> _receivers;

    // Whether players can use the switch. Set by OnStarted.
    bool Enabled = false;

    // Raised when the disabled switch is asked for its command.
    Engine::EventPort<void()>& OnDisabledCommand() { return _onDisabledCommand; }

    // Requests this mode for all receivers.
    void SetToggleState(int state);

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    void OnPerformed() override;

    Engine::Ref<Server::Features::ModeFeature> _feature;
    Engine::Event<void()> _onDisabledCommand;
};

}
