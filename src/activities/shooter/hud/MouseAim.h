#pragma once

#include "activities/shooter/hud/AimCrossHair.h"
#include "things/menu/WorldInteractionMenu.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Lets a player with a weapon fire and aim with the mouse, as the shoot button does on a phone. The left
// button fires. While it or the right one is held, the cursor is hidden and the mouse turns the view, also
// beyond the screen's edge. A click on something that offers commands still performs them, unless the weapon
// points at a target. Add this component to the object of the WorldInteractionMenu, after the menu.
class MouseAim final : public Engine::Component, public Engine::IPointerDownHandler {
public:
    Engine::Handle<Gameplay::UI::WorldInteractionMenu> _menu;
    Engine::Handle<AimCrossHair> _crossHair;

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    enum class State {
        Free,
        Pressed, // may still become a click
        Aiming,
        Paused // held while the player can't shoot
    };

    void Begin();
    // Changes to the next state. If the player was aiming, releases the trigger and shows the cursor again.
    void End(State next);
    void SetTrigger(bool isPulled);

    State _state = State::Free;
    bool _isTriggerPulled = false;
    // Whether the left button has been pressed in this frame. It may be up again already.
    bool _isShotWanted = false;
    // How far the mouse has moved since the press, in pixels. None in the frame of the press, whose movement
    // came before the press.
    std::optional<float> _way;
};

}
