#pragma once

#include "engine/input/InputAction.h"
#include "engine/ui/CanvasGroup.h"
#include "player/hud/HUDService.h"

namespace Quenlow::Zimbary::Gameplay::HUD {

// Chooses the HUD layout for this device, and toggles the HUD's visibility by a key.
class HUDSwitcher final : public Engine::Component {
public:
    // The layout for touch screens.
    Engine::Handle<HUDController> _hudController;
    // The layout for PCs.
    Engine::Handle<HUDController> _desktopHudController;
    Engine::Handle<Engine::CanvasGroup> _mobileCanvasGroup;
    Engine::Handle<Engine::CanvasGroup> _desktopCanvasGroup;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void HideHudIfNeeded(const Engine::InputActionContext& context);

    Engine::Handle<HUDService> _hudService;
    Engine::Handle<HUDController> _chosen;
};

}
