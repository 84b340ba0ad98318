#pragma once

#include "things/menu/WorldInteractionMenu.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// In a fight, the mouse and the thumbs meet benches, other players and the ground by chance. So while a
// player with a weapon is in a round, his presses on the world reach nothing but dispensers.
class StrayTapGuard final : public Engine::Component {
public:
    Engine::Handle<Gameplay::UI::WorldInteractionMenu> _menu;

    void OnCreated() override { _menu->Pressed().Subscribe(this, &StrayTapGuard::OnPressed); }

private:
    void OnPressed();
};

}
