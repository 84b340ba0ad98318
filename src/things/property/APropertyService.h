#pragma once

#include "session/connection/ConnectionController.h"
#include "world/entities/EntitySystemExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::Entities {

// Base of the services for houses and for vehicles. Each player can have one of each in the world. The server
// decides: requests change nothing here, its answers do.
class APropertyService : public Engine::Counted, public Engine::IDisposable {
public:
    // The owned entities, keyed by their owners' entities.
    using ByPlayer = Engine::OrderedMap<EntityId, EntityId>;

    using OwnershipEvent = Engine::EventPort<void(const EntityId& owner, const EntityId& thing)>;

    // Clears everything that belongs to the server that the player leaves, and cancels pending waits.
    virtual void Cleanup();

    void Dispose() override { _source.Cancel(); }

protected:
    APropertyService();

    // --- Ownership ---

    const ByPlayer& Owned() const { return _owned; }

    // Replaces what the owner had.
    void Add(const EntityId& owner, const EntityId& thing);

    // Raises Removed() while the entry still exists.
    void Remove(const EntityId& owner);

    OwnershipEvent& Added() { return _added; }

    OwnershipEvent& Removed() { return _removed; }

    // --- The local player's property ---

    // Also false while there is no local player.
    bool LocalPlayerHasProperty() const;

    // Throws KeyNotFoundError if the player has none, and InvalidOperationError while there is no local
    // player.
    const EntityId& PropertyOfLocalPlayer() const;

    // The item that the property was made from. None if the player has no property.
    Engine::Ref<ItemSystem::AItem> ItemOfLocalPlayer() const;

    // Requests the lock's opposite state.
    void RequestLockChange() const;

    // Ends when the local player has no property, so that he can get another one. Cancelled when the player
    // leaves the room or the server.
    Engine::Task<> WaitUntilLocalPlayerHasNone();

    // --- Objects ---

    // Creates the object that shows an entity, with the components that houses and vehicles have in common:
    // colour, lock, owner, music and item. An entity that is announced again gets no second object. Returns
    // none if the entity has been removed meanwhile. After a failure the entity can be announced anew.
    template <class TItem>
    Engine::Task<Engine::Ref<EntityActor>> CreateOnce(const Engine::Ref<TItem>& item,
        const Engine::Ref<EntitySystem>& entities, const EntityId& id,
        const Engine::Ref<AEntityComponent>& place, std::string name) {
        if (const Creation* creation = _creations.Find(id))
            return creation->Task;
        return TrackUntilRemoved(id, entities,
            EntitySystemExtensions::CreateFromTemplate(entities, id, item->ObjectTemplate,
                ComponentsFor(item, place), std::move(name), _source.Token()));
    }

    // Cancelled when the player leaves the server.
    Engine::CancellationToken ServerToken() const { return _source.Token(); }

    const Engine::Handle<Player::PlayerService>& Players() const { return _playerService; }

    const Engine::Handle<Connection::ConnectionController>& Connections() const {
        return _connectionController;
    }

private:
    using CreationTask = Engine::Task<Engine::Ref<EntityActor>>;

    struct Creation {
        Engine::Ref<EntityActor> Actor;
        CreationTask Task;
    };

    static EntitySystem::Components ComponentsFor(
        const Engine::Ref<ItemSystem::AItem>& item, const Engine::Ref<AEntityComponent>& place);
    CreationTask TrackUntilRemoved(
        const EntityId& id, const Engine::Ref<EntitySystem>& entities, CreationTask creation);

    const Engine::Handle<Player::PlayerService> _playerService;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Handle<EntitySystem> _entitySystem;
    ByPlayer _owned;
    // Entities whose object exists or is being created.
    Engine::OrderedMap<EntityId, Creation> _creations;
    Engine::CancellationSource _source;
    Engine::Event<void(const EntityId&, const EntityId&)> _added;
    Engine::Event<void(const EntityId&, const EntityId&)> _removed;
};

}
