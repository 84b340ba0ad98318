/*
 * Connects a store view with its model and carries out purchases. The constructor subscribes to
 * the view and starts loading in the background; once the model is ready, the view receives the
 * cells, groups and tabs. A tapped cell leads to a question or to the popup for too few gems. A
 * confirmed purchase ends in a message and, on success, in a refresh of model and view. The view
 * is held by a handle, because a purchase can last longer than the view.
 */
#include "store/screens/StoreController.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/tasks/Waits.h"
#include "session/purchases/PurchaseExceptions.h"
#include "session/purchases/PurchaseService.h"
#include "store/screens/ContextualStoreView.h"
#include "store/screens/StoreHelper.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;
using Localization::LocalizationKey;
using Main::ScreenRegistry;
using PurchaseSystem::PurchaseResponse;
using PurchaseSystem::PurchaseService;
using ScreenFlow::PopupBase;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using ScrollView::StoreCellData;
using Utils::ServiceLocator;
using WalletSystem::Money;

namespace {

// The longest time in seconds that the waiting popup is shown.
constexpr double LongestWait = 10;

void ShowMessage(const UI::GenericPopup::Args& args) {
    ServiceLocator::Get<ScreenManager>()->SendTrigger(
        ServiceLocator::Get<ScreenRegistry>()->Generic(), args, WhenBusy::Enqueue);
}

// The sections of the cells, each once, in the order of the cells.
std::vector<std::string> GetAvailiableGroups(const StoreCells& cells) {
    std::vector<std::string> groups;
    for (const ScrollView::StoreCellData& cell : cells) {
        if (std::ranges::find(groups, cell.OfferGroup) == groups.end())
            groups.push_back(cell.OfferGroup);
    }
    return groups;
}

// The position of a group in StoreController::Groups is the index of its tab, so "featured" and
// "house_group" give 0 and 4. A group that isn't in that table gets no tab, though its cells are
// still shown to the view.
std::vector<int> TabsOf(const std::vector<std::string>& groups) {
    std::vector<int> tabs;
    for (const std::string& group : groups) {
        const auto found = std::ranges::find(StoreController::Groups, group);
        if (found != StoreController::Groups.end())
            tabs.push_back(static_cast<int>(found - StoreController::Groups.begin()));
    }
    return tabs;
}

}

StoreController::StoreController(IStoreViewDelegate& view, StoreScreenData data)
    : _view(view) {
    view.OnClose().Subscribe(this, &StoreController::Close);
    view.OnTabChanged().Subscribe(this, &StoreController::TabChanged);
    InitializeAsync(std::move(data)).Forget();
}

Task<> StoreController::InitializeAsync(StoreScreenData data) {
    // The data is copied here, not moved, because its tag, session and origin are still read
    // below.
    _model = Make<StoreModel>(data, Handle<ScrollView::IStoreCellDelegate>(*this));
    // A popup for a content pass closes at once while the purchase service is loading. If the
    // service doesn't exist yet, the test is false and the wait below applies.
    if (_model->IsAsynchronousInitialization() && data.ContentPassTag) {
        Close();
        co_return;
    }
    // The token ties the wait to the life of the view, which the following lines use without
    // testing the handle.
    co_await _model->InitializeModel(_view->GetTokenOnDestroy());
    _view->HideSpinner();
    Log::Guard([&] {
        const std::vector<std::string> groups = GetAvailiableGroups(_model->GetCellConfiguration());
        _view->Initialize(_model->GetCellConfiguration(), groups, TabsOf(groups));
    });
    // The wallet as origin is enough to start at the currencies, even if the session is Beginning.
    if (data.Session == StoreScreenData::StoreScreenSession::Currencies ||
        data.Origin == StoreScreenData::StoreScreenOrigin::Wallet)
        _view->GoToCurrencies(true);
}

void StoreController::TabChanged(int index) {
    // The index must be from 0 to 5, or at() throws; a negative one becomes a huge unsigned number
    // and throws too. Index 3 goes to "vehicle_group".
    _view->GoToGroup(std::string(Groups.at(static_cast<std::size_t>(index))), false);
}

void StoreController::Close() {
    const Ref<ScreenManager> screens = ServiceLocator::Get<ScreenManager>();
    // The same controller serves screens and popups, and the cast tells them apart: a popup is
    // closed itself, while a screen is left by going back.
    const Handle<ScreenFlow::ScreenBase> screen = _view->GetScreenReference();
    if (const Handle<PopupBase> popup = screen.As<PopupBase>())
        screens->ClosePopup(popup, {}, WhenBusy::Enqueue);
    else
        screens->MoveBack();
}

void StoreController::Dispose() {
    // The handle is empty if the view is already gone, and then there is nothing to unsubscribe
    // from.
    if (!_view)
        return;
    _view->OnClose().Unsubscribe(this, &StoreController::Close);
    _view->OnTabChanged().Unsubscribe(this, &StoreController::TabChanged);
}

// --- Buying ---

void StoreController::OnCellSelected(const StoreCellData& data) {
    const Offering offer = data.OfferData();
    // The price stays null if the offer has ended or isn't sold for an in-game currency; the tap
    // then does nothing.
    const auto* price = offer ? std::get_if<CurrencyPrice>(&offer->Price) : nullptr;
    // The card can still be clicked while a popup is opening.
    if (!price || _isPurchasing || ServiceLocator::Get<ScreenManager>()->IsTransiting())
        return;
    const auto profile = ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile();
    if (Money::CanAfford(profile->Wallet(), price->Value)) {
        // The callback holds a Ref to this controller and copies of the cell and offer, so the
        // purchase can still run if the view gives up its controller while the question is open.
        StoreHelper::ShowHardCurrencyPurchaseConfirmationPopup(data.CellConfiguration->LocalizationTitleKey(),
            *offer,
            [self = Ref(this), data, offer] { self->RunPurchaseWithCurrencyProcess(data, offer).Forget(); });
        return;
    }
    // The view may be gone when the player answers, so its handle is tested then.
    // ContextualStoreView has no section for currencies and its GoToCurrencies is empty, so from
    // there the store screen is opened instead.
    StoreHelper::ShowCantAffordPopup([view = _view] {
        if (!view)
            return;
        if (view->GetScreenReference().As<ContextualStoreView>())
            StoreHelper::ShowCurrenciesScreen(StoreHelper::Origin::CantAffordPopup);
        else
            view->GoToCurrencies(true);
    });
}

Task<PurchaseResponse> StoreController::PurchaseWithCurrency(Offering data) {
    co_return co_await ServiceLocator::Get<PurchaseService>()->TryPurchase(*data);
}

// Both parameters are taken by value, because the coroutine goes on after its caller has returned.
Task<> StoreController::RunPurchaseWithCurrencyProcess(StoreCellData data, Offering offer) {
    // The flag is set before the first co_await, so a second confirmation that arrives while the
    // waiting popup opens stops here: exchange returns false to the first call and true to the
    // second.
    if (std::exchange(_isPurchasing, true))
        co_return;
    co_await ShowWaitingPopup();
    // The task is kept instead of being awaited at once, so that the wait below can end by its
    // completion or by the time limit.
    const Task<PurchaseResponse> purchase = PurchaseWithCurrency(offer);
    // Closes the waiting popup even if the server doesn't answer.
    co_await WaitUntil([purchase, end = Clock::RealTime() + LongestWait] {
        // The end is fixed when the lambda is created: with a start at 100 seconds, the waiting
        // popup is given up once the clock reaches 110.
        return purchase.IsCompleted() || Clock::RealTime() >= end;
    });
    HideWaitingPopup();
    try {
        // After a timeout this goes on waiting for the answer without a popup. The response itself
        // isn't read: a refusal arrives as an exception, and getting past this line counts as
        // success.
        co_await purchase;
    } catch (const CancelledError&) {
        // The connection has ended, which another popup reports.
        _isPurchasing = false;
        co_return;
    } catch (const PurchaseSystem::TryPurchaseException& refusal) {
        _isPurchasing = false;
        ShowMessage(refusal.Reason == "ALREADY_TAKEN_TODAY" ? StoreModel::GetTakenTodayPopupArgs()
                                                            : StoreModel::GetGenericErrorPopupArgs());
        co_return;
    } catch (const std::exception&) {
        _isPurchasing = false;
        ShowMessage(StoreModel::GetGenericErrorPopupArgs());
        co_return;
    }
    // This comes before the success flow, so that an exception in that flow can't leave the flag
    // set and block later purchases.
    _isPurchasing = false;
    RunPurchaseSuccessFlow(data.CellConfiguration->LocalizationTitleKey());
}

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

void StoreController::RunPurchaseSuccessFlow(const LocalizationKey& productName) {
    Configuration::GlobalAudios::PlayGoodNews();
    ShowMessage(StoreModel::GetPurchaseRewardPopupArgs(productName));
    // The model must be updated before the view reads its cells, or the bought offer would stay
    // visible. The callback for the opener comes last, when the list is already up to date.
    _model->UpdateDataList();
    if (_view)
        _view->Refresh(_model->GetCellConfiguration());
    _model->SendPurchaseSuccess();
}

}
