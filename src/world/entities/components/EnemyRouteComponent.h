#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/EnemyRouteMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The route that an enemy follows.
class EnemyRouteComponent final : public AEntityComponentOf<Messages::EnemyRouteMessage> {
public:
    struct RouteCoordinates {
        int Id = 0;
        std::int64_t Timestamp = 0;

        friend bool operator==(const RouteCoordinates&, const RouteCoordinates&) = default;
    };

    EnemyRouteComponent(int routeId, std::int64_t timestamp)
        : _coordinates({routeId, timestamp}) {}

    const RouteCoordinates& Coordinates() const { return _coordinates.Value(); }

    Engine::EventPort<void(const RouteCoordinates&)>& CoordinatesChanged() { return _coordinates.Changed(); }

    void Execute(const Messages::EnemyRouteMessage& message) override {
        _coordinates.SetValue({message.RouteId, message.Timestamp});
    }

private:
    Utils::ObservableValue<RouteCoordinates> _coordinates;
};

}
