#pragma once

#include "store/screens/IStoreViewDelegate.h"
#include "store/screens/StoreScreenData.h"
#include "ui/popups/GenericPopup.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// The offers that a store screen or popup shows, and the texts of its message popups.
class StoreModel final : public Engine::Counted {
public:
    StoreModel(StoreScreenData data, Engine::Handle<ScrollView::IStoreCellDelegate> cellDelegate)
        : _data(std::move(data))
        , _cellDelegate(std::move(cellDelegate)) {}

    // Whether the purchase service is still loading.
    bool IsAsynchronousInitialization() const;

    // Waits until the catalogue and the profile are loaded, then fills the list of offers.
    Engine::Task<> InitializeModel(Engine::CancellationToken token);

    // Updates the list: offers with items that the player owns disappear.
    void UpdateDataList();

    const StoreCells& GetCellConfiguration() const { return _cells; }

    void SendPurchaseSuccess() const {
        if (_data.OnPurchaseSuccess)
            _data.OnPurchaseSuccess();
    }

    // --- Popups ---

    static UI::GenericPopup::Args GetPurchaseRewardPopupArgs(
        const Localization::LocalizationKey& productNameLocalizationKey);
    static UI::GenericPopup::Args GetGenericErrorPopupArgs();
    // For an offer that the player can have once a day.
    static UI::GenericPopup::Args GetTakenTodayPopupArgs();
    static UI::GenericPopup::Args GetGenericPopupArgs(const std::string& titleKey,
        const std::string& contentKey, const std::string& descriptionAppend, const std::string& buttonTextKey,
        const std::string& contentArgs);

private:
    // Adds the offer, unless the player owns an item of it or this view doesn't show it.
    void Add(const Offering& offer, const std::string& group);
    bool IsNeededOfferForView(const OfferData& offer) const;

    const StoreScreenData _data;
    const Engine::Handle<ScrollView::IStoreCellDelegate> _cellDelegate;
    StoreCells _cells;
};

}
