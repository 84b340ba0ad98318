#pragma once

#include "world/entities/EntityMessageDispatcher.h"
#include "world/entities/EntitySystemLogger.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// All entities of the world that the player is in. A service.
class EntitySystem final : public Engine::Counted, public Engine::IDisposable {
public:
    using Components = std::vector<Engine::Ref<AEntityComponent>>;

    EntitySystem();

    static const EntitySystemLogger& Logger();

    EntityMessageDispatcher& Dispatcher() { return _dispatcher; }

    // Throws KeyNotFoundError for an id that is not registered.
    Engine::Ref<EntityActor> Get(const EntityId& id) const { return _actors.At(id); }

    // The entity, or none.
    Engine::Ref<EntityActor> TryGet(const EntityId& id) const;

    // Registers the entity unless it is known, and adds these components to it. Without components it is only
    // registered.
    Engine::Ref<EntityActor> RegisterEntity(
        const EntityId& id, const std::optional<Components>& components = {});

    void RemoveEntity(const EntityId& id);

    // Removes the entity, unless its id belongs to another actor by now.
    void RemoveEntity(const Engine::Ref<EntityActor>& actor);

    void RemoveAllEntities();

    // The task completes in a later frame, once the dispatcher is not paused.
    Engine::Task<> WaitUntilReady();

    // The task completes when the entity has components, with the T among them or none. There is no time
    // limit.
    template <class T>
    Engine::Task<Engine::Ref<T>> WaitForComponent(EntityId entity);

    void Dispose() override;

    // The number of the connection to a game server that the entities belong to; none while there is no
    // connection. Each connection has a different number.
    std::optional<int> Connection() const { return _connection; }

    void SetConnection(std::optional<int> connection) { _connection = connection; }

    // Whether the player is on his way to another room. What the server says about entities is then ignored:
    // it is about the former room's, and the next room's have the same ids.
    bool IsBetweenRooms() const { return _isBetweenRooms; }

    void SetBetweenRooms(bool isBetweenRooms) { _isBetweenRooms = isBetweenRooms; }

    // Raised when an entity is registered. It may have no components yet.
    Engine::EventPort<void(const Engine::Ref<EntityActor>&)>& EntityAddedPending() {
        return _entityAddedPending;
    }

    // Raised when an entity has got components.
    Engine::EventPort<void(const Engine::Ref<EntityActor>&)>& EntityReady() { return _entityReady; }

private:
    Engine::Task<Engine::Ref<EntityActor>> WaitForComponents(const EntityId& entity);

    EntityMessageDispatcher::Actors _actors;
    EntityMessageDispatcher _dispatcher;
    std::optional<int> _connection;
    bool _isBetweenRooms = false;
    // The sources that complete when an entity gets components. All callers that wait for the entity share
    // one.
    std::unordered_map<EntityId, Engine::TaskSource<Engine::Ref<EntityActor>>> _waiting;
    Engine::Event<void(const Engine::Ref<EntityActor>&)> _entityAddedPending;
    Engine::Event<void(const Engine::Ref<EntityActor>&)> _entityReady;
};

template <class T>
Engine::Task<Engine::Ref<T>> EntitySystem::WaitForComponent(EntityId entity) {
    const Engine::Ref<EntityActor> actor = co_await WaitForComponents(entity);
    co_return actor->GetComponent<T>();
}

}
