#pragma once

#include "store/cells/StoreCellData.h"
#include "store/cells/TimerViewController.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/IListingItem.h"
#include "ui/thumbnails/RawImageThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// The card of an offer: product, price and remaining time of a discount. Forwards taps to the delegate in its
// data.
class StoreCellView : public Engine::UiComponent, public UI::IListingItem<StoreCellData> {
public:
    // The text on the button, with a placeholder for the number of gems.
    Localization::LocalizationKey _priceKey;
    Engine::Handle<Tools::TweenButton> _cellButton;
    Engine::Handle<Engine::UiText> _title;
    Engine::Handle<Engine::UiText> _description;
    Engine::Handle<Engine::UiText> _buttonPrice;
    Engine::Handle<Engine::SceneNode> _discountObject;  // may be none
    Engine::Handle<Engine::SceneNode> _expiryObject;    // may be none
    Engine::Handle<Engine::SceneNode> _fullPriceObject; // may be none
    Engine::Handle<TimerViewController> _expiryCountdown;
    Engine::Handle<Engine::UiText> _fullPrice;
    Engine::Handle<Engine::UiText> _discountPercent;
    Engine::Handle<UI::Thumbnails::RawImageThumbnailController> _thumbnail;

    void Init(const StoreCellData& cellData) override;

    // Whether the card would look the same after Init with these data.
    bool Shows(const StoreCellData& cellData) const {
        return _cellData == cellData && _offer == cellData.OfferData();
    }

    void OnCreated() override;

private:
    std::string PriceOf(const OfferData& offer) const;
    void ShowDiscount(const OfferData& offer);

    std::optional<StoreCellData> _cellData;
    // The offer that was valid when the card was filled.
    Offering _offer;
};

}
