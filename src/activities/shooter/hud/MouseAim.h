#pragma once

#include "activities/shooter/hud/AimCrossHair.h"
#include "things/menu/WorldInteractionMenu.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Lets a player with a weapon in his hand fire and aim with the mouse, as the button on a phone does: the
// left button fires, and while it or the right one is held down, the mouse turns the view without end. It is
// hidden meanwhile, and free again as soon as the buttons are up. A click on something that can be used still
// does that. To be added to the object of the world's menu, after it.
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
        Aiming
    };

    void Begin();
    // Frees the mouse if the player aims.
    void End(State next);
    void SetTrigger(bool isPulled);

    State _state = State::Free;
    bool _isTriggerPulled = false;
    // Whether the left button has been pressed in this frame. It may be up again already.
    bool _isShotWanted = false;
    // How far the mouse has moved since the press, in pixels. None in the frame of the press, whose movement
    // has led there.
    std::optional<float> _way;
};

}
