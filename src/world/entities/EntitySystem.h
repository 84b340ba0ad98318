#pragma once

#include "world/entities/EntityMessageDispatcher.h"
#include "world/entities/EntitySystemLogger.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Knows every entity of the world that the player is in. A service.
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

    // Gives the entity these components, after those that it has. None at all only makes it known.
    Engine::Ref<EntityActor> RegisterEntity(
        const EntityId& id, const std::optional<Components>& components = {});

    void RemoveEntity(const EntityId& id);

    // The same, unless another entity has got the id meanwhile.
    void RemoveEntity(const Engine::Ref<EntityActor>& actor);

    void RemoveAllEntities();

    // Ends in a later frame, once the dispatcher is not paused.
    Engine::Task<> WaitUntilReady();

    // Ends when the entity has components, with the T among them or none. It has no time limit.
    template <class T>
    Engine::Task<Engine::Ref<T>> WaitForComponent(EntityId entity);

    void Dispose() override;

    // The connection to a game server that entities belong to, as a number that no other one gets; none while
    // there is none.
    std::optional<int> Connection() const { return _connection; }

    void SetConnection(std::optional<int> connection) { _connection = connection; }

    // An entity is known; it may have no components yet.
    Engine::EventPort<void(const Engine::Ref<EntityActor>&)>& EntityAddedPending() {
        return _entityAddedPending;
    }

    // An entity has got components.
    Engine::EventPort<void(const Engine::Ref<EntityActor>&)>& EntityReady() { return _entityReady; }

private:
    Engine::Task<Engine::Ref<EntityActor>> WaitForComponents(const EntityId& entity);

    EntityMessageDispatcher::Actors _actors;
    EntityMessageDispatcher _dispatcher;
    std::optional<int> _connection;
    // Ends for all who wait for an entity's components, in the order in which they came.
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
