#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"
#include "world/entities/AEntityComponent.h"

#include <deque>

namespace Quenlow::Zimbary::Gameplay::Entities {

// One entity: its components and the queue of its messages. Messages are handled in the order in which they
// came, one per frame, while the actor has components and is not paused. Consecutive positions are handled in
// the same frame. The entity system creates and disposes of actors.
class EntityActor final : public Engine::Counted, public Engine::IDisposable {
public:
    explicit EntityActor(EntityId id)
        : _id(std::move(id)) {}

    const EntityId& Id() const { return _id; }

    const std::vector<Engine::Ref<AEntityComponent>>& Components() const { return _components; }

    // The first component of this class or one derived from it, or none.
    template <class T>
        requires std::is_base_of_v<AEntityComponent, T>
    Engine::Ref<T> GetComponent() const {
        for (const Engine::Ref<AEntityComponent>& component : _components) {
            if (auto* found = dynamic_cast<T*>(component.Get()))
                return Engine::Ref<T>(found);
        }
        return nullptr;
    }

    Engine::Ref<AEntityComponent> GetComponent(const ComponentType& type) const;

    // Whether all parts of the entity have been initialized.
    bool Initialized = false;

    // A paused actor keeps its messages. Ending the pause may handle a message inside this call.
    void SetPaused(bool isPaused);

    void Enqueue(Engine::Ref<AEntityMessage> message);

    // Handles messages until the actor is disposed.
    Engine::Task<> Start();

    // Removes the entity. Messages that still wait are dropped.
    void Dispose() override;

    Engine::EventPort<void()>& Removed() { return _removed; }

private:
    friend class EntitySystem;

    Engine::Ref<AEntityMessage> TakeNext();
    bool IsNextPosition() const;
    void HandleSingleMessage(const AEntityMessage& message);

    Engine::Event<void()> _removed;
    const EntityId _id;
    const Engine::CancellationSource _cancellation;
    std::vector<Engine::Ref<AEntityComponent>> _components;
    // Pending while the actor is paused.
    Engine::TaskSource<> _resumed;
    // Pending while no message has come.
    Engine::TaskSource<> _messageAvailable;
    std::deque<Engine::Ref<AEntityMessage>> _queue;
};

}
