/*
 * Keeps the displayed hard currency equal to the profile's wallet. The view makes its controller
 * on start, the controller listens to the profile, and the view disposes it on destruction to end
 * that subscription.
 */
#include "store/wallet/WalletView.h"

#include "engine/values/Format.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;
using ProfileSystem::PrivateProfileService;

void WalletView::UpdateHardCurrency(std::int32_t hc) {
    _hardCurrency->SetText(ToText(hc));
}

void WalletView::OnStarted() {
    // Without a profile service there is no controller, which is why OnDestroyed checks for one.
    if (const Ref<PrivateProfileService> profiles = Utils::ServiceLocator::TryGet<PrivateProfileService>())
        _controller = Make<WalletController>(*profiles, *this);
}

void WalletView::OnDestroyed() {
    if (_controller)
        _controller->Dispose();
}

WalletController::WalletController(const PrivateProfileService& service, WalletView& view)
    : _view(view)
    , _profile(service.Profile()) {
    _profile->WalletChanged().Subscribe(this, &WalletController::WalletChanged);
    // The event reports only later changes, so the current amount is shown by hand.
    WalletChanged(_profile->Wallet());
}

void WalletController::WalletChanged(const WalletSystem::Money& money) {
    _view->UpdateHardCurrency(money[WalletSystem::Currency::HardCurrency]);
}

void WalletController::Dispose() {
    _profile->WalletChanged().Unsubscribe(this, &WalletController::WalletChanged);
}

}
