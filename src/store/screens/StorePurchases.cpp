// How the controller of the store's screens buys.

#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "session/purchases/PurchaseService.h"
#include "store/screens/ContextualStoreView.h"
#include "store/screens/StoreController.h"
#include "store/screens/StoreHelper.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;
using Localization::LocalizationKey;
using Main::ScreenRegistry;
using PurchaseSystem::PurchaseResponse;
using PurchaseSystem::PurchaseService;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using ScrollView::StoreCellData;
using UI::GenericPopup;
using Utils::ServiceLocator;
using WalletSystem::Money;

namespace {

// Seconds for which the player has to wait for the server at most.
constexpr double LongestWait = 10;

// A message can directly follow HideWaitingPopup, whose closing request goes to the same
// ScreenManager, so this one is also sent with the option to queue.
void ShowMessage(const GenericPopup::Args& args) {
    ServiceLocator::Get<ScreenManager>()->SendTrigger(
        ServiceLocator::Get<ScreenRegistry>()->Generic(), args, WhenBusy::Enqueue);
}

}

// Selecting a cell only opens a popup; the purchase starts from the confirmation callback. Cells
// without an offer or with another kind of price than CurrencyPrice are ignored, as is a selection
// while a purchase runs.
void StoreController::OnCellSelected(const StoreCellData& data) {
    const Offering offer = data.OfferData();
    const auto* price = offer ? std::get_if<CurrencyPrice>(&offer->Price) : nullptr;
    if (!price || _isPurchasing)
        return;
    const auto profile = ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile();
    if (Money::CanAfford(profile->Wallet(), price->Value)) {
        // The callback runs later than this method, so it holds its own copies of the cell data
        // and the offer.
        StoreHelper::ShowHardCurrencyPurchaseConfirmationPopup(data.CellConfiguration->LocalizationTitleKey(),
            *offer,
            [self = Ref(this), data, offer] { self->RunPurchaseWithCurrencyProcess(data, offer).Forget(); });
        return;
    }
    // The view may be gone when the player answers, hence the check in the callback. A
    // ContextualStoreView opens the separate currencies screen; another view goes to its own
    // currencies.
    StoreHelper::ShowCantAffordPopup([view = _view] {
        if (!view)
            return;
        if (view->GetScreenReference().As<ContextualStoreView>())
            StoreHelper::ShowCurrenciesScreen(StoreHelper::Origin::CantAffordPopup);
        else
            view->GoToCurrencies(true);
    });
}

// The offer is taken by value so that the coroutine's frame holds it while the purchase is
// pending.
Task<PurchaseResponse> StoreController::PurchaseWithCurrency(Offering data) {
    co_return co_await ServiceLocator::Get<PurchaseService>()->TryPurchase(*data);
}

Task<> StoreController::RunPurchaseWithCurrencyProcess(StoreCellData data, Offering offer) {
    // Tests and sets the flag in one step. The check in OnCellSelected is not enough, because the
    // flag is still false while a confirmation popup is open.
    if (std::exchange(_isPurchasing, true))
        co_return;
    co_await ShowWaitingPopup();
    const Task<PurchaseResponse> purchase = PurchaseWithCurrency(offer);
    // Without its connection, the purchase never ends.
    co_await WaitUntil([purchase, end = Clock::RealTime() + LongestWait] {
        return purchase.IsCompleted() || Clock::RealTime() >= end;
    });
    // Reaching the time limit ends only the waiting popup, not the purchase. If the answer takes
    // 12 seconds, the popup goes after 10 and the result is handled after 12; until then
    // _isPurchasing stays true.
    HideWaitingPopup();
    try {
        co_await purchase;
    } catch (const std::exception&) {
        // Both ways out must reset the flag, or OnCellSelected would ignore each later selection.
        _isPurchasing = false;
        ShowMessage(StoreModel::GetGenericErrorPopupArgs());
        co_return;
    }
    _isPurchasing = false;
    RunPurchaseSuccessFlow(data.CellConfiguration->LocalizationTitleKey());
}

// Has to finish before HideWaitingPopup is called, since that closes the popup stored here.
Task<> StoreController::ShowWaitingPopup() {
    const auto popup = co_await ServiceLocator::Get<ScreenManager>()->Show(
        ServiceLocator::Get<ScreenRegistry>()->Waiting(), {}, WhenBusy::Enqueue);
    _waitingPopup = popup.As<ScreenFlow::PopupBase>();
}

void StoreController::HideWaitingPopup() {
    if (_waitingPopup)
        ServiceLocator::Get<ScreenManager>()->ClosePopup(_waitingPopup, {}, WhenBusy::Enqueue);
    _waitingPopup = nullptr;
}

// The model updates its list first because the view is refreshed from it. The view may have closed
// during the purchase, but the success is still reported.
void StoreController::RunPurchaseSuccessFlow(const LocalizationKey& productName) {
    ShowMessage(StoreModel::GetPurchaseRewardPopupArgs(productName));
    _model->UpdateDataList();
    if (_view)
        _view->Refresh(_model->GetCellConfiguration());
    _model->SendPurchaseSuccess();
}

// --- What the popups say ---

GenericPopup::Args StoreModel::GetGenericPopupArgs(const std::string& titleKey, const std::string& contentKey,
    const std::string& descriptionAppend, const std::string& buttonTextKey, const std::string& contentArgs) {
    // Without a content key, the text is descriptionAppend alone, which is added as it stands,
    // without localization.
    const std::string content =
        contentKey.empty() ? "" : LocalizationKey(contentKey, "").Localize(contentArgs);
    // The button closes the popup that is in the foreground at the click, not a particular one.
    return {LocalizationKey(titleKey, "").Localize(), content + descriptionAppend,
        {LocalizationKey(buttonTextKey, "").Localize(),
            [] { ServiceLocator::Get<ScreenManager>()->CloseForegroundPopup(); }}};
}

GenericPopup::Args StoreModel::GetPurchaseRewardPopupArgs(const LocalizationKey& productNameLocalizationKey) {
    return GetGenericPopupArgs("PurchaseSuccessfulTitle", "PurchaseContentPassBodyKey", "", "OkKey",
        productNameLocalizationKey.Localize());
}

GenericPopup::Args StoreModel::GetGenericErrorPopupArgs() {
    return GetGenericPopupArgs("ErrorKey", "GenericErrorKey", "", "OkKey", "");
}

}
