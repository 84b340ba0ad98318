#pragma once

#include "engine/tasks/Disposable.h"
#include "session/features/PurchaseFeature.h"
#include "store/screens/StoreModel.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// Fills a screen or popup of the store, follows its buttons, and buys what the player taps.
class StoreController final : public Engine::Counted,
                              public Engine::IDisposable,
                              public ScrollView::IStoreCellDelegate {
public:
    // The sections of the store; the place of each is the index of its tab.
    static constexpr std::array<std::string_view, 6> Groups = {
        "featured", "currencies_group", "avatar_group", "vehicle_group", "house_group", "other_group"};

    StoreController(IStoreViewDelegate& view, StoreScreenData data);

    void TabChanged(int index);
    void Close();

    // Follows the view's buttons no longer.
    void Dispose() override;

    // --- Buying ---

    // Asks whether to buy, or shows that there are too few gems.
    void OnCellSelected(const ScrollView::StoreCellData& data) override;

    static Engine::Task<Server::Features::PurchaseResponse> PurchaseWithCurrency(Offering data);

    // Buys the offer that the player was asked about, and shows how that ends. Only one purchase at a time.
    Engine::Task<> RunPurchaseWithCurrencyProcess(ScrollView::StoreCellData data, Offering offer);

    // Ends when the popup is there.
    Engine::Task<> ShowWaitingPopup();
    void HideWaitingPopup();
    void RunPurchaseSuccessFlow(const Localization::LocalizationKey& productName);

private:
    Engine::Task<> InitializeAsync(StoreScreenData data);

    Engine::Handle<IStoreViewDelegate> _view;
    Engine::Ref<StoreModel> _model;
    // While a purchase runs, though not for ever.
    Engine::Handle<ScreenFlow::PopupBase> _waitingPopup;
    // Until the server has answered: it may have taken the gems.
    bool _isPurchasing = false;
};

}
