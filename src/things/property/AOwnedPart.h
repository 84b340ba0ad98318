#pragma once

#include "engine/scene/Component.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/slots/IOwnableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Base of the devices in houses and vehicles, such as switches, bells and televisions. Each is an entity of
// its own, whose id is its owner's id, an underscore and the device's id.
class AOwnedPart : public Engine::Component, public IOwnableEntity {
public:
    Engine::Handle<Behaviours::EntityBehaviour> _entity;

    const std::string& Owner() const override { return _owner; }

    void SetOwner(std::string owner) override { _owner = std::move(owner); }

    // Does nothing if an owner has already registered it.
    void RegisterEntity(const std::string& id) override {
        const std::string current = _entity->Id().ToString();
        if (current.find('_') == std::string::npos)
            _entity->Register(EntityId(id + "_" + current)).Forget();
    }

private:
    std::string _owner;
};

}
