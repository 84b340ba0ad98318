#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// The sign on a free plot. A tap on it requests the menu for building a house there.
class HouseConstruction final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    Engine::EventPort<void()>& OpenHouseConstructionMenu() { return _openHouseConstructionMenu; }

private:
    void OnPerformed() override;

    Engine::Event<void()> _openHouseConstructionMenu;
};

}
