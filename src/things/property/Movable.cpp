#include "things/property/Movable.h"

#include "engine/core/Clock.h"
#include "session/connection/ConnectionController.h"
#include "session/features/EntityMovementFeature.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

void Movable::OnStarted() {
    _entity = Get<EntityBehaviour>();
    const auto connection = Utils::ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    if (connection)
        _movement = connection->Movement;
}

void Movable::BroadcastState() {
    // The component only has occasional samples of the movement, so it gets the present state first. The
    // others take it for the moment when a tick begins, and the present one began before.
    using MovementController::RemoteInterpolator;
    const double nextTick = Engine::Clock::RealTime() + RemoteInterpolator::MinimumSequenceInterval(0);
    _transformComponent->Apply(*this,
        {Transform().Position(), Transform().Euler(), RemoteInterpolator::CalculateSequence(nextTick)});
    _movement->SendEntityState(_entity->Id(), *_transformComponent);
}

void Movable::Initialize(EntityActor& actor) {
    _transformComponent = actor.GetComponent<Components::TransformComponent>();
    _transformComponent->InitialState().Subscribe(this, &Movable::OnInitialState);
}

void Movable::OnInitialState(const Engine::Counted&) {
    _remoteInterpolator->SetTransform(_transformComponent->Sequence(), _transformComponent->Position(),
        Engine::FromEuler(_transformComponent->RotationEuler()), false);
}

}
