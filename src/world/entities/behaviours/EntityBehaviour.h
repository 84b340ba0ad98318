#pragma once

#include "engine/scene/Template.h"
#include "world/entities/EntitySystem.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Makes a scene object an entity: collects the components of all parts on it and below it, and registers
// them. When the entity is removed, the object is destroyed, and vice versa. Parts below another
// EntityBehaviour belong to the entity of that one.
class EntityBehaviour final : public Engine::Component, public IEntityPartController {
public:
    // The entity's id. If it is empty, one is created when the object starts.
    std::string _id;
    // Whether other code calls Register. If not, the object registers itself when it starts.
    bool _manualRegister = false;

    using Components = EntitySystem::Components;

    // An entity and its scene object. The actor is none if the entity was removed meanwhile.
    struct Instance {
        Engine::Ref<EntityActor> Actor;
        Engine::Handle<EntityBehaviour> Behaviour;
    };

    EntityId Id() const { return EntityId(_id); }

    // Creates a copy of this template and registers it under this id. An extra component is left out if a
    // part provides one of the same class.
    Engine::Task<Instance> Instantiate(EntityId id, Components extra) const;

    // Registers this object as the entity with this id. If it is registered already, it keeps its id, and the
    // task completes without an actor.
    Engine::Task<Instance> Register(EntityId id, Components extra = {});

    // Adds an EntityBehaviour to an object and registers it.
    static Engine::Task<Engine::Ref<EntityActor>> CreateOn(
        EntityId id, Engine::Handle<Engine::SceneNode> root, Components extra = {});

    // For tools that write ids into a scene.
    void RegenerateIdentifier();

    void ClearIdentifier() { _id.clear(); }

    void AddPrefixToId(const std::string& prefix) { _id = prefix + _id; }

    // Objects that are registered by other code must have no authored id.
    bool IsSerializedIdValid() const { return !_manualRegister || _id.empty(); }

    std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId& entity) override;

    void OnCreated() override { CollectParts(); }

    void OnStarted() override;
    void OnDestroyed() override;

private:
    void CollectParts();
    Components ConstructComponents(const Components& extra) const;
    Engine::Task<Engine::Ref<EntityActor>> RegisterParts(Components extra);

    std::vector<Engine::Handle<IEntityPartController>> _parts;
    Engine::Ref<EntityActor> _actor;
    // The value of EntitySystem::Connection when this object's registration ended.
    std::optional<int> _connectionId;
    bool _initialized = false;
    Engine::Ref<EntitySystem> _entitySystem;
};

}
