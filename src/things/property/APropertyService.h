#pragma once

#include "session/connection/ConnectionController.h"
#include "world/entities/EntitySystemExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::Entities {

// What players have out in the world, one thing for each player: the houses, or the vehicles. The server
// decides: requests change nothing here, its answers do.
class APropertyService : public Engine::Counted, public Engine::IDisposable {
public:
    // By the owner's entity.
    using ByPlayer = Engine::OrderedMap<EntityId, EntityId>;

    using OwnershipEvent = Engine::EventPort<void(const EntityId& owner, const EntityId& thing)>;

    // Forgets all that belongs to the server that the player leaves, and ends what waits for it.
    virtual void Cleanup();

    void Dispose() override { _source.Cancel(); }

protected:
    APropertyService();

    // --- Whose ---

    const ByPlayer& Owned() const { return _owned; }

    // Takes the place of what the owner had.
    void Add(const EntityId& owner, const EntityId& thing);

    // Tells of it before it forgets it.
    void Remove(const EntityId& owner);

    OwnershipEvent& Added() { return _added; }

    OwnershipEvent& Removed() { return _removed; }

    // --- The local player's. Each throws InvalidOperationError while there is no local player ---

    bool LocalPlayerHasOne() const;

    // Throws KeyNotFoundError if he has none.
    const EntityId& OfLocalPlayer() const;

    // What it was made from, or none.
    Engine::Ref<ItemSystem::AItem> ItemOfLocalPlayer() const;

    // Asks to lock it, or to unlock it if it is locked.
    void RequestLockChange() const;

    // For whoever replaces it. Cancelled when the player leaves the server.
    Engine::Task<> WaitUntilLocalPlayerHasNone();

    // --- Objects ---

    // Makes the object that shows an entity, which also gets what houses and vehicles have in common: a
    // colour, a lock, an owner, music and the item. An entity that is announced again gets no second one.
    // Ends with none if it has been removed meanwhile; after a failure it can be announced anew.
    template <class TItem>
    Engine::Task<Engine::Ref<EntityActor>> MakeOnce(const Engine::Ref<TItem>& item,
        const Engine::Ref<EntitySystem>& entities, const EntityId& id,
        const Engine::Ref<AEntityComponent>& place, std::string name) {
        if (const Made* made = _made.Find(id))
            return made->Making;
        return Keep(id, entities,
            EntitySystemExtensions::CreateFromTemplate(entities, id, item->ObjectTemplate,
                ComponentsFor(item, place), std::move(name), _source.Token()));
    }

    const Engine::Handle<Player::PlayerService>& Players() const { return _playerService; }

    const Engine::Handle<Connection::ConnectionController>& Connections() const {
        return _connectionController;
    }

private:
    using Making = Engine::Task<Engine::Ref<EntityActor>>;

    struct Made {
        Engine::Ref<EntityActor> Actor;
        Engine::Task<Engine::Ref<EntityActor>> Making;
    };

    static EntitySystem::Components ComponentsFor(
        const Engine::Ref<ItemSystem::AItem>& item, const Engine::Ref<AEntityComponent>& place);
    Making Keep(const EntityId& id, const Engine::Ref<EntitySystem>& entities, Making making);

    const Engine::Handle<Player::PlayerService> _playerService;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Handle<EntitySystem> _entitySystem;
    ByPlayer _owned;
    // The entities that have an object, or will have one.
    Engine::OrderedMap<EntityId, Made> _made;
    Engine::CancellationSource _source;
    Engine::Event<void(const EntityId&, const EntityId&)> _added;
    Engine::Event<void(const EntityId&, const EntityId&)> _removed;
};

}
