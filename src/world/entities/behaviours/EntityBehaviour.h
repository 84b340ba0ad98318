#pragma once

#include "engine/scene/Template.h"
#include "world/entities/EntitySystem.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Makes a scene object an entity: asks the parts on it and below for their components, and registers them.
// The two live together: when the entity is removed, the object goes, and the other way round. What lies
// below another behaviour belongs to that one's entity.
class EntityBehaviour final : public Engine::Component, public IEntityPartController {
public:
    // Empty for one that is made when the object starts.
    std::string _id;
    // Whether somebody calls Register. Otherwise the object registers itself when it starts.
    bool _manualRegister = false;

    using Components = EntitySystem::Components;

    // An entity and the scene object that shows it; both none if it has been removed meanwhile.
    struct Made {
        Engine::Ref<EntityActor> Actor;
        Engine::Handle<EntityBehaviour> Behaviour;
    };

    EntityId Id() const { return EntityId(_id); }

    // Makes a copy of the object, a template, as the entity of this id. A component of a class that the parts
    // bring too is left out.
    Engine::Task<Made> Instantiate(EntityId id, Components extra) const;

    // Makes this object the entity of this id. One that is an entity already stays what it is, and the task
    // gives no actor.
    Engine::Task<Made> Register(EntityId id, Components extra = {});

    // Makes an object that has no behaviour an entity.
    static Engine::Task<Engine::Ref<EntityActor>> CreateOn(
        EntityId id, Engine::Handle<Engine::SceneNode> root, Components extra = {});

    // For whoever writes ids into a scene.
    void RegenerateIdentifier();

    void ClearIdentifier() { _id.clear(); }

    void AddPrefixToId(const std::string& prefix) { _id = prefix + _id; }

    // Whoever registers by hand brings the id.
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
    // The connection that was there when the registration ended.
    std::optional<int> _connectionId;
    bool _initialized = false;
    Engine::Ref<EntitySystem> _entitySystem;
};

}
