#pragma once

#include "engine/tasks/Disposable.h"
#include "session/features/PurchaseFeature.h"
#include "store/screens/StoreModel.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// Controls a screen or popup of the store: provides its offers, handles its buttons, and buys the offer that
// the player taps.
class StoreController final : public Engine::Counted,
                              public Engine::IDisposable,
                              public ScrollView::IStoreCellDelegate {
public:
    // The sections of the store, by the indices of their tabs.
    static constexpr std::array<std::string_view, 6> Groups = {
        "featured", "currencies_group", "avatar_group", "vehicle_group", "house_group", "other_group"};

    StoreController(IStoreViewDelegate& view, StoreScreenData data);

    void TabChanged(int index);
    void Close();

    // Unsubscribes from the view.
    void Dispose() override;

    // --- Buying ---

    // Asks the player to confirm the purchase, or reports that there are too few gems.
    void OnCellSelected(const ScrollView::StoreCellData& data) override;

    static Engine::Task<Server::Features::PurchaseResponse> PurchaseWithCurrency(Offering data);

    // Buys the confirmed offer and shows the result. Does nothing while another purchase runs.
    Engine::Task<> RunPurchaseWithCurrencyProcess(ScrollView::StoreCellData data, Offering offer);

    // Completes when the popup is shown.
    Engine::Task<> ShowWaitingPopup();
    void HideWaitingPopup();
    void RunPurchaseSuccessFlow(const Localization::LocalizationKey& productName);

private:
    Engine::Task<> InitializeAsync(StoreScreenData data);

    Engine::Handle<IStoreViewDelegate> _view;
    Engine::Ref<StoreModel> _model;
    // Shown while a purchase runs, but not longer than LongestWait.
    Engine::Handle<ScreenFlow::PopupBase> _waitingPopup;
    // True until the server has answered, even after the waiting popup has closed: the gems may already be
    // spent.
    bool _isPurchasing = false;
};

}
