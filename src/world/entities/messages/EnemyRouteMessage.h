#pragma once

#include "world/entities/AEntityMessage.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// An enemy has a new route, and perhaps a target that it follows.
class EnemyRouteMessage final : public AEntityMessage {
public:
    EnemyRouteMessage(EntityId subject, int routeId, std::int64_t timestamp, std::optional<EntityId> target)
        : AEntityMessage(std::move(subject))
        , RouteId(routeId)
        , Timestamp(timestamp)
        , Target(std::move(target)) {}

    ComponentType GetComponentType() const override;

    const int RouteId;
    const std::int64_t Timestamp;
    const std::optional<EntityId> Target;
};

}
