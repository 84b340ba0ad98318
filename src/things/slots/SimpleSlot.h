#pragma once

#include "world/entities/components/SlotComponent.h"
#include "world/entities/IEntityPartController.h"
#include "world/slots/BaseSlot.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using Entities::EntityId;

// A slot without a command of its own: other code decides who gets it.
class SimpleSlot final : public BaseSlot, public Entities::IEntityPartController {
public:
    const EntityId& Id() const { return _id; }

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const EntityId& entity) override {
        _id = entity;
        _slotComponent = Engine::Make<Entities::Components::SlotComponent>(Transform(), nullptr);
        return {_slotComponent};
    }

private:
    EntityId _id;
    Engine::Ref<Entities::Components::SlotComponent> _slotComponent;
};

}
