#include "boot/choosetheme/ChooseThemeButton.h"

#include "assets/AddressableExtensions.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

using namespace Engine;
using AddressableExtras::AddressableExtensions;

void ChooseThemeButton::OnCreated() {
    _button->OnClick().Subscribe(this, &ChooseThemeButton::OnButtonClick);
    LoadVideo().Forget();
}

void ChooseThemeButton::OnButtonClick() {
    _button->SetInteractable(false);
    _buttonClicked.Raise(_type);
}

Task<> ChooseThemeButton::LoadVideo() {
    const auto queue = Utils::ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
    _currentVideo = co_await AddressableExtensions::Load(*queue, this, _clip, LifeToken());
    _videoController->Setup(_currentVideo.Value(), _placeholder, nullptr, nullptr);
}

}
