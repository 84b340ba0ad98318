/*
 * Takes position changes from messages and from direct calls of Apply along one path: they are
 * written and announced at once while unlocked, and queued while a LockHandle holds the component.
 * The last Unlock replays the queue and raises a single event.
 */
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

using namespace Engine;

void TransformComponent::Execute(const Messages::TransformMessage& message) {
    const Server::DataStructures::RemoteEntityState& state = message.State;
    const Vector3 euler(_rotationEuler.x, state.Rotation, _rotationEuler.z);
    Apply(message, {state.Position, euler, state.Sequence, message.IsInitial});
}

void TransformComponent::Apply(const Counted& source, const Batch& batch) {
    if (_lockCount > 0) {
        _pendingChanges.push_back(batch);
        return;
    }
    Write(batch);
    (batch.IsInitial.value_or(false) ? _initialState : _anythingChanged).Raise(source);
}

void TransformComponent::Write(const Batch& batch) {
    _position = batch.Position.value_or(_position);
    _rotationEuler = batch.RotationEuler.value_or(_rotationEuler);
    _sequence = batch.Sequence.value_or(_sequence);
}

TransformComponent::LockHandle TransformComponent::Lock() {
    ++_lockCount;
    return LockHandle(*this);
}

void TransformComponent::Unlock() {
    // With two handles, the first release takes the count from 2 to 1 and returns; the second
    // reaches 0 and goes on.
    if (--_lockCount > 0)
        return;
    // Batches are written in order of arrival, so the later of two positions wins.
    for (const Batch& batch : std::exchange(_pendingChanges, {}))
        Write(batch);
    _anythingChanged.Raise(*this);
}

}
