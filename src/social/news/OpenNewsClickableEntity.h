#pragma once

#include "engine/core/Event.h"
#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::News {

// The part of a news board that the player taps. It lies on the object of all the faces' colliders.
class OpenNewsClickableEntity final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    // The player wants to know more about the card on show.
    Engine::EventPort<void()>& OpenHouseConstructionMenu() { return _openHouseConstructionMenu; }

private:
    void OnPerformed() override;

    Engine::Event<void()> _openHouseConstructionMenu;
};

}
