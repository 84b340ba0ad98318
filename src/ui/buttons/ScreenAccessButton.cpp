/*
 * Sends a screen or popup configuration to the ScreenManager on a click. The base class finds the
 * button and handles the click, while the derived classes only look up their key in the matching
 * part of the registry.
 */
#include "ui/buttons/ScreenAccessButton.h"

#include "foundation/services/ServiceLocator.h"
#include "ui/screenconfigs/ScreenRegistry.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;
using Main::ScreenRegistry;
using ScreenFlow::UIEntityBaseConfig;
using Utils::ServiceLocator;

void AAccessButton::OnStarted() {
    _screenManager = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    if (const Handle<Tools::TweenButton> button = Get<Tools::TweenButton>())
        button->OnClick().Subscribe(this, &AAccessButton::OnClick);
    else
        Get<Button>()->Clicked().Subscribe(this, &AAccessButton::OnClick);
}

void AAccessButton::OnClick() {
    // The registry is looked up at each click; while there is none, the click does nothing and
    // FindConfig is not called.
    if (ServiceLocator::TryGet<ScreenRegistry>())
        _screenManager->SendTrigger(FindConfig());
}

Handle<UIEntityBaseConfig> ScreenAccessButton::FindConfig() const {
    return ServiceLocator::Get<ScreenRegistry>()->GetScreenConfig(_triggeredScreenKey);
}

Handle<UIEntityBaseConfig> PopupAccessButton::FindConfig() const {
    return ServiceLocator::Get<ScreenRegistry>()->GetPopupConfig(_triggeredPopupKey);
}

}
