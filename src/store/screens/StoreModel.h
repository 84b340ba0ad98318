#pragma once

#include "store/screens/IStoreViewDelegate.h"
#include "store/screens/StoreScreenData.h"
#include "ui/popups/GenericPopup.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// The offers that a screen or popup of the store shows, and what its popups say.
class StoreModel final : public Engine::Counted {
public:
    StoreModel(StoreScreenData data, Engine::Handle<ScrollView::IStoreCellDelegate> cellDelegate)
        : _data(std::move(data))
        , _cellDelegate(std::move(cellDelegate)) {}

    // Whether nothing can be bought yet.
    bool IsAsynchronousInitialization() const;

    // Waits until something can be bought, then lists the offers.
    Engine::Task<> InitializeModel(Engine::CancellationToken token);

    // Lists anew what the player can still buy.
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
    static UI::GenericPopup::Args GetGenericPopupArgs(const std::string& titleKey,
        const std::string& contentKey, const std::string& descriptionAppend, const std::string& buttonTextKey,
        const std::string& contentArgs);

private:
    // Unless the player has it, or does not need to see it here.
    void Add(const Offering& offer, const std::string& group);
    bool IsNeededOfferForView(const OfferData& offer) const;

    const StoreScreenData _data;
    const Engine::Handle<ScrollView::IStoreCellDelegate> _cellDelegate;
    StoreCells _cells;
};

}
