#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// The sign of a free plot: whoever taps it wants to build there.
class HouseConstruction final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    Engine::EventPort<void()>& OpenHouseConstructionMenu() { return _openHouseConstructionMenu; }

private:
    void OnPerformed() override;

    Engine::Event<void()> _openHouseConstructionMenu;
};

}
