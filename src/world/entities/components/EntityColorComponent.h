#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/EntityColorMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The tint of a house or vehicle.
class EntityColorComponent final : public AEntityComponentOf<Messages::EntityColorMessage> {
public:
    using OptionalColor = std::optional<Engine::Color>;

    explicit EntityColorComponent(const Engine::Color& color)
        : _color(color) {}

    const OptionalColor& Color() const { return _color.Value(); }

    Engine::EventPort<void(const OptionalColor&)>& ColorChanged() { return _color.Changed(); }

    void Execute(const Messages::EntityColorMessage& message) override { _color.SetValue(message.Color); }

private:
    Utils::ObservableValue<OptionalColor> _color;
};

}
