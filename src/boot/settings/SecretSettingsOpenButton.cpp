#include "boot/settings/SecretSettingsOpenButton.h"

#include "ui/components/FpsOverlayManager.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

Engine::Routine FpsOverlaySecretOpenButton::ExecuteOnPressStart() {
    constexpr double Seconds = 5;
    co_await Engine::Delay(Seconds);
    ::Zimbary::FpsOverlayManager::Instance()->ToogleVisibility();
}

}
