#include "world/entities/EntityActor.h"

#include "engine/tasks/Waits.h"
#include "world/entities/EntitySystem.h"
#include "world/entities/messages/TransformMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

using namespace Engine;

namespace {

bool IsPosition(const AEntityMessage& message) {
    return dynamic_cast<const Messages::TransformMessage*>(&message) != nullptr;
}

}

Ref<AEntityComponent> EntityActor::GetComponent(const ComponentType& type) const {
    for (const Ref<AEntityComponent>& component : _components) {
        if (type.Matches(*component))
            return component;
    }
    return nullptr;
}

void EntityActor::SetPaused(bool isPaused) {
    if (!isPaused)
        _resumed.TrySetResult();
    else if (_resumed.Task().IsCompleted() && !_cancellation.Token().IsCancelled())
        _resumed = {};
}

void EntityActor::Enqueue(Ref<AEntityMessage> message) {
    _queue.push_back(std::move(message));
    _messageAvailable.TrySetResult();
}

Task<> EntityActor::Start() {
    while (!_cancellation.Token().IsCancelled()) {
        if (_queue.empty()) {
            co_await _messageAvailable.Task();
            _messageAvailable = {};
            continue;
        }
        const Ref<AEntityMessage> message = TakeNext();
        co_await WaitUntil([this] { return !_components.empty(); }, _cancellation.Token());
        // Checked after the wait above, during which the actor may have been paused.
        co_await _resumed.Task();
        const bool isPosition = IsPosition(*message);
        HandleSingleMessage(*message);
        // Positions may come faster than the frames of a slow device.
        while (isPosition && IsNextPosition())
            HandleSingleMessage(*TakeNext());
    }
}

Ref<AEntityMessage> EntityActor::TakeNext() {
    Ref<AEntityMessage> message = std::move(_queue.front());
    _queue.pop_front();
    return message;
}

// Whether the next message is a position that may be handled in the same frame.
bool EntityActor::IsNextPosition() const {
    return !_cancellation.Token().IsCancelled() && _resumed.Task().IsCompleted() && !_queue.empty() &&
           IsPosition(*_queue.front());
}

void EntityActor::HandleSingleMessage(const AEntityMessage& message) {
    const EntitySystemLogger& logger = EntitySystem::Logger();
    logger.LogFormat(LogLevel::Info, _id, "Processing {0}\n\n", &message, message);
    try {
        const Ref<AEntityComponent> component = GetComponent(message.GetComponentType());
        component->Execute(message);
    } catch (...) {
        logger.LogFormat(LogLevel::Exception, _id, "Error processing {0}: {1}\n\n", &message, message,
            DescriptionOf(std::current_exception()));
    }
}

void EntityActor::Dispose() {
    if (_cancellation.Token().IsCancelled())
        return;
    _cancellation.Cancel();
    _resumed.TrySetCancelled();
    _messageAvailable.TrySetCancelled();
    _removed.Raise();
}

}
