#include "activities/shooter/hud/MouseAim.h"

#include "activities/shooter/hud/CurrentZone.h"
#include "engine/core/Runtime.h"
#include "engine/input/Input.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

// A press that moves further than this, in pixels, is no click.
constexpr float LongestClick = 6;
// What a pixel of the mouse's way adds to the movement that turns the view. A half-turn takes half of a usual
// window's width, and in each window the same way of the hand.
constexpr Vector2 TurnByPixel(1 / 850.0f, 1 / 425.0f);

bool IsHeld(const char* button) {
    return Part<Input>().At(button).IsPressed();
}

// Whether the player has a weapon and is awake, and neither a screen nor a popup is in front of the world.
// The action alone doesn't tell: it is enabled for each player who wakes up, with or without a weapon.
bool CanShoot() {
    const auto input = ServiceLocator::TryGet<InputSystem::InputManager>();
    const auto screens = ServiceLocator::TryGet<ScreenFlow::ScreenManager>();
    return IsLocalPlayerArmed() && input && screens && screens->PopupStackCount() == 0 &&
           input->BaseInputActions().ShooterControls().Shoot().Phase() != InputActionPhase::Disabled;
}

// Whether the player has a weapon, but is knocked out.
bool IsWaitingToShoot() {
    if (!IsLocalPlayerArmed())
        return false;
    const auto player = ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer();
    return player->PlayerHealthModule()->CurrentHealthPercent() <= 0;
}

}

void MouseAim::OnPointerDown(PointerEvent& event) {
    const bool isMouse = event.Id < 0 && event.Button != PointerButton::Middle;
    if (!isMouse || !(CanShoot() || IsWaitingToShoot()))
        return;
    // No drag is started: the view follows the mouse's movement, since its position stops at the screen's
    // edge.
    event.Dragged = nullptr;
    _way.reset();
    if (_state == State::Free)
        _state = State::Pressed;
    _isShotWanted = _isShotWanted || event.Button == PointerButton::Left;
    if (_state == State::Aiming || !_menu->HasCandidates() || _crossHair->IsAimInRange())
        Begin();
}

void MouseAim::OnFrame() {
    if (_state == State::Free)
        return;
    const bool isFiring = std::exchange(_isShotWanted, false) || IsHeld("<Mouse>/leftButton");
    if (!isFiring && !IsHeld("<Mouse>/rightButton")) {
        End(State::Free);
        return;
    }
    // Aiming pauses while the player can't shoot, as when he is dead, and resumes if he still holds the
    // button.
    if (!CanShoot()) {
        End(State::Paused);
        return;
    }
    const Vector2 movement = _way ? Part<Input>().At("<Mouse>/delta").Vector() : Vector2();
    _way = _way.value_or(0) + Length(movement);
    if (_state == State::Paused || (_state == State::Pressed && _way > LongestClick))
        Begin();
    if (_state != State::Aiming)
        return;
    // Each weapon that is destroyed shows the mouse, even that of another player.
    Part<Input>().SetCursorVisible(false);
    SetTrigger(isFiring);
    if (movement != Vector2())
        Part<Input>().Write("<VirtualMouse>/delta", movement * TurnByPixel);
}

void MouseAim::OnDisabled() {
    End(State::Free);
}

void MouseAim::Begin() {
    _state = State::Aiming;
    _menu->DropPress();
}

void MouseAim::End(State next) {
    if (std::exchange(_state, next) != State::Aiming)
        return;
    SetTrigger(false);
    Part<Input>().SetCursorVisible(true);
}

void MouseAim::SetTrigger(bool isPulled) {
    // Written only when it changes, since a real gamepad may be in use.
    if (std::exchange(_isTriggerPulled, isPulled) != isPulled)
        Part<Input>().Write("<Gamepad>/rightTrigger", isPulled ? 1.0f : 0.0f);
}

}
