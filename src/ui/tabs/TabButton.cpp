/*
 * Connects a tab's button to one delegate and sets the button's state, finding it on first need.
 */
#include "ui/tabs/TabButton.h"

namespace Quenlow::Zimbary::Gameplay::UI::Tabs {

void TabButton::Setup(const TabButtonSetupConfig& setupConfig) {
    // Without this, a repeated Setup would also notify the earlier delegate.
    _onTabButtonClick.Clear();
    _buttonId = setupConfig.Id;
    _onTabButtonClick.Subscribe(setupConfig.TabButtonDelegate.Get(), &ITabButtonDelegate::OnTabClicked);
}

void TabButton::SetEnabled(bool interactable) {
    Initialize();
    if (_button)
        _button->SetInteractable(interactable);
}

void TabButton::Initialize() {
    // Later calls return here, so the click is subscribed once.
    if (std::exchange(_isInitialized, true))
        return;
    if ((_button = Get<Tools::TweenButton>())) {
        _button->OnClick().Subscribe(this, &TabButton::OnClick);
    } else {
        // _button stays null here, hence the checks in the callers.
        Get<Engine::Button>()->Clicked().Subscribe(this, &TabButton::OnClick);
    }
}

void TabButton::ShowSelected(bool isSelected) {
    Initialize();
    if (_button)
        _button->SetSelected(isSelected);
}

}
