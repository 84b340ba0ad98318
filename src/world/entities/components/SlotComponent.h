#pragma once

#include "engine/scene/Transform.h"
#include "foundation/values/ObservableValue.h"
#include "world/animation/IAnimationOverride.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/SlotMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// A slot of a vessel, such as a seat, a hand or a plot, and the entity that occupies it.
class SlotComponent : public AEntityComponentOf<Messages::SlotMessage> {
public:
    using Optional = std::optional<EntityId>;

    // The overrides are the animations of an occupant, or none.
    SlotComponent(Engine::Handle<Engine::Transform> attachment,
        Engine::Handle<AnimatorExtras::IAnimationOverride> overrides)
        : _attachment(std::move(attachment))
        , _overrides(std::move(overrides)) {}

    // The transform to which the occupant is attached.
    const Engine::Handle<Engine::Transform>& Attachment() const { return _attachment; }

    const Engine::Handle<AnimatorExtras::IAnimationOverride>& Overrides() const { return _overrides; }

    const Optional& Occupant() const { return _occupant.Value(); }

    Engine::EventPort<void(const Optional&)>& OccupantChanged() { return _occupant.Changed(); }

    void Execute(const Messages::SlotMessage& message) override { _occupant.SetValue(message.Occupant); }

private:
    const Engine::Handle<Engine::Transform> _attachment;
    const Engine::Handle<AnimatorExtras::IAnimationOverride> _overrides;
    Utils::ObservableValue<Optional> _occupant;
};

}
