#pragma once

#include "player/movement/RemoteInterpolator.h"
#include "session/features/EntityMovementFeature.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// An entity that players move, as a vehicle. It is put at once to where it stood when the player came.
class Movable final : public Engine::Component, public IEntityPartController {
public:
    Engine::Handle<MovementController::RemoteInterpolator> _remoteInterpolator;

    const Engine::Handle<MovementController::RemoteInterpolator>& RemoteInterpolator() const {
        return _remoteInterpolator;
    }

    const Engine::Ref<Components::TransformComponent>& TransformComponent() const {
        return _transformComponent;
    }

    // Tells the server where the entity is, for whoever has moved it.
    void BroadcastState();

    void Initialize(EntityActor& actor) override;
    void OnStarted() override;

private:
    void OnInitialState(const Engine::Counted& source);

    Engine::Ref<Components::TransformComponent> _transformComponent;
    // None without a connection.
    Engine::Ref<Server::ServerBehaviour::EntityMovementFeature> _movement;
    Engine::Handle<EntityBehaviour> _entity;
};

}
