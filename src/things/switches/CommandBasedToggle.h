#pragma once

#include "session/features/ModeFeature.h"
#include "things/switches/InteractionReceiver.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/slots/IOwnableEntity.h"

namespace Quenlow::Zimbary::Gameplay::WorldInteractions {

// A switch to tap. It asks for another mode of everything that it works; a tap before the answer asks for the
// same again.
class CommandBasedToggle final : public Engine::Component,
                                 public Entities::Clickable::AClickableEntity,
                                 public Entities::IOwnableEntity {
public:
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _toggleCommand;
    // The first one decides whether all go on or off.
    std::vector<Engine::Handle<InteractionReceiver>> _receivers;

    // Whether it offers anything. On from the start.
    bool Enabled = false;

    // Somebody has tapped it while it offers nothing.
    Engine::EventPort<void()>& OnDisabledCommand() { return _onDisabledCommand; }

    // Asks for this mode.
    void SetToggleState(int state);

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    const std::string& Owner() const override { return _owner; }

    void SetOwner(std::string owner) override { _owner = std::move(owner); }

    // Does nothing if an owner has already registered it.
    void RegisterEntity(const std::string& id) override;

    void OnStarted() override;

private:
    void Toggle();

    std::string _owner;
    Engine::Ref<Server::Features::ModeFeature> _feature;
    Engine::Event<void()> _onDisabledCommand;
};

}
