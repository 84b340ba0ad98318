#include "boot/onboarding/RegistrationRequestPopup.h"

#include "boot/onboarding/RegisterAccountPopup.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Onboarding {

using namespace Engine;
using ScreenFlow::WhenBusy;

void RegistrationRequestPopup::OnCreated() {
    _screenManager = Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>();
    _return->OnClick().Subscribe(this, [this] { _screenManager->CloseForegroundPopup(); });
    _confirm->OnClick().Subscribe(this, &RegistrationRequestPopup::OnConfirmClicked);
}

void RegistrationRequestPopup::OnConfirmClicked() {
    _screenManager->SendTrigger(
        _registerScreen, RegisterAccountPopup::Args{{this, &RegistrationRequestPopup::AccountRegistered}});
}

Task<> RegistrationRequestPopup::AccountRegistered() {
    _screenManager->ClosePopup(Handle(this), {}, WhenBusy::Enqueue);
    _screenManager->CloseForegroundPopup({}, WhenBusy::Enqueue);
    co_await NextFrame();
}

}
