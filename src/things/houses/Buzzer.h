#pragma once

#include "session/connection/ConnectionController.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/slots/IOwnableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A bell or a horn whose sound all players hear: it asks the server to play it on the buzzer's own entity.
class Buzzer final : public Engine::Component,
                     public Entities::Clickable::AClickableEntity,
                     public Entities::IOwnableEntity {
public:
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    // None for one that is not to be tapped.
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _buzz;
    int _audioId = 0;

    void PlaySound();

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    const std::string& Owner() const override { return _owner; }

    void SetOwner(std::string owner) override { _owner = std::move(owner); }

    // Does nothing if its entity has registered itself below the owner's.
    void RegisterEntity(const std::string& id) override;

    void OnStarted() override;

private:
    std::string _owner;
    Engine::Ref<Connection::ConnectionController> _connectionController;
};

}
