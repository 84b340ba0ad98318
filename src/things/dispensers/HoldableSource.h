#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Gives one thing to whoever taps it, again and again.
class HoldableSource final : public Engine::Component, public AClickableEntity {
public:
    Engine::Ref<SerializedInteractionCommand> _pickUpCommand;
    Engine::Ref<ItemSystem::Holdables::HoldableItem> _toGive;

    std::vector<Engine::Ref<InteractionCommand>> Commands() override;

    void OnCreated() override;

private:
    void Give();
};

}
