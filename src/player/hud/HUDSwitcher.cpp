#include "player/hud/HUDSwitcher.h"

#include "foundation/device/AndroidUtils.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

using InputSystem::InputManager;
using Utils::ServiceLocator;

void HUDSwitcher::OnCreated() {
    _hudService = ServiceLocator::Get<HUDService>();
    _chosen = Utils::AndroidUtils::IsAndroidPC() ? _desktopHudController : _hudController;
    _chosen->Node().SetActive(true);
    _hudService->RegisterHUD(*_chosen);

    auto& map = ServiceLocator::Get<InputManager>()->BaseInputActions().HUD();
    map.Enable();
    map.HideHud().Performed().Subscribe(this, &HUDSwitcher::HideHudIfNeeded);
}

void HUDSwitcher::OnDestroyed() {
    // During shutdown the service may be destroyed first.
    if (_hudService)
        _hudService->UnregisterHUD(_chosen);
}

void HUDSwitcher::HideHudIfNeeded(const Engine::InputActionContext&) {
    for (const Engine::Handle<Engine::CanvasGroup>& group : {_mobileCanvasGroup, _desktopCanvasGroup}) {
        const bool isShown = group->Alpha() < 1;
        group->SetAlpha(isShown ? 1 : 0);
        group->SetInteractable(isShown);
        group->SetTakesPointer(isShown);
    }
}

}
