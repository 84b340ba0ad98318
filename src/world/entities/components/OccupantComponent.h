#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/OccupyMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The vessel that an entity occupies, such as a seat, a hand or a plot.
class OccupantComponent final : public AEntityComponentOf<Messages::OccupyMessage> {
public:
    using Optional = std::optional<EntityId>;

    const Optional& Vessel() const { return _vessel.Value(); }

    Engine::EventPort<void(const Optional&)>& VesselChanged() { return _vessel.Changed(); }

    void Execute(const Messages::OccupyMessage& message) override { _vessel.SetValue(message.Vessel); }

private:
    Utils::ObservableValue<Optional> _vessel;
};

}
