#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// The switch in a house with which its owner locks it. It always works on the own house of whoever taps it.
class HouseLocker final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _command;

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;
    void OnStarted() override;

private:
    void OnPerformed();
};

}
