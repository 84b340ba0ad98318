#pragma once

#include "session/features/ModeFeature.h"
#include "things/property/AOwnedPart.h"
#include "things/switches/InteractionReceiver.h"
#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A switch to tap. It asks for another mode of everything that it works; a tap before the answer asks for the
// same again.
class CommandBasedToggle final : public Entities::Clickable::ASingleCommandEntity<Entities::AOwnedPart> {
public:
    // The first one decides whether all go on or off.
    std::vector<Engine::Handle<InteractionReceiver>> _receivers;

    // Whether it offers anything. On from the start.
    bool Enabled = false;

    // Somebody has tapped it while it offers nothing.
    Engine::EventPort<void()>& OnDisabledCommand() { return _onDisabledCommand; }

    // Asks for this mode.
    void SetToggleState(int state);

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    void OnStarted() override;

private:
    void OnPerformed() override;

    Engine::Ref<Server::Features::ModeFeature> _feature;
    Engine::Event<void()> _onDisabledCommand;
};

}
