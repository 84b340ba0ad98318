#pragma once

#include "engine/core/Event.h"
#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::News {

// The clickable part of a news board. It must be on the object that has the colliders of all faces.
class OpenNewsClickableEntity final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    // Raised when the player taps the board; no menu is involved.
    Engine::EventPort<void()>& OpenHouseConstructionMenu() { return _openHouseConstructionMenu; }

private:
    void OnPerformed() override;

    Engine::Event<void()> _openHouseConstructionMenu;
};

}
