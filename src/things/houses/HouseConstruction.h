#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// The sign of a free plot: whoever taps it wants to build there.
class HouseConstruction final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _spawnHouse;

    Engine::EventPort<void()>& OpenHouseConstructionMenu() { return _openHouseConstructionMenu; }

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;
    void OnStarted() override;

private:
    void OnPerformed();

    Engine::Event<void()> _openHouseConstructionMenu;
};

}
