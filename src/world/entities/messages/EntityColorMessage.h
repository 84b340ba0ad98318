#pragma once

#include "engine/values/Math.h"
#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The colour of a house or vehicle has changed.
class EntityColorMessage final : public AEntityMessage {
public:
    EntityColorMessage(EntityId subject, Engine::Color color)
        : AEntityMessage(std::move(subject))
        , Color(color) {}

    ComponentType GetComponentType() const override;

    const Engine::Color Color;
};

}
