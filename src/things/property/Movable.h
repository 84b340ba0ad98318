#pragma once

#include "player/movement/RemoteInterpolator.h"
#include "session/features/EntityMovementFeature.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// An entity that players move, such as a vehicle. Its initial state from the server is applied at once,
// without interpolation.
class Movable final : public Engine::Component, public IEntityPartController {
public:
    Engine::Handle<MovementController::RemoteInterpolator> _remoteInterpolator;

    const Engine::Handle<MovementController::RemoteInterpolator>& RemoteInterpolator() const {
        return _remoteInterpolator;
    }

    const Engine::Ref<Components::TransformComponent>& TransformComponent() const {
        return _transformComponent;
    }

    // Sends the object's present position and rotation to the server. Called by the client that has moved it.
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
