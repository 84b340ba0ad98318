#include "store/cells/StoreCellView.h"

#include "engine/values/Format.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

using namespace Engine;
using Localization::LocalizationKey;
using WalletSystem::Currency;
using WalletSystem::Money;

namespace {

constexpr char Gem[] = "<sprite=\"CustomSprites/font_sprite-custom\" name=\"font_sprite-hc\">";

void Show(const Handle<SceneNode>& node, bool isShown) {
    if (node)
        node->SetActive(isShown);
}

// Computed in single precision and rounded up, so some discounts read one percent higher.
int PercentOff(int price, int previousPrice) {
    return static_cast<int>(
        std::ceil((1 - static_cast<float>(price) / static_cast<float>(previousPrice)) * 100));
}

}

void StoreCellView::OnCreated() {
    _cellButton->OnClick().Subscribe(this, [this] {
        if (_cellData && _cellData->Delegate)
            _cellData->Delegate->OnCellSelected(*_cellData);
    });
}

void StoreCellView::Init(const StoreCellData& cellData) {
    _cellData = cellData;
    _offer = cellData.OfferData();
    if (!_offer)
        throw InvalidOperationError("The offer " + cellData.BaseOfferData->Id + " has ended.");
    const StoreCellConfiguration& configuration = *cellData.CellConfiguration;
    _title->SetText(configuration.LocalizationTitleKey().Localize());
    const std::optional<int> gems = _offer->Product.Content.Currency.TryGetValue(Currency::HardCurrency);
    const LocalizationKey& description = configuration.LocalizationDescriptionKey();
    _description->SetText(gems ? description.Localize(*gems) : description.Localize());
    _buttonPrice->SetText(PriceOf(*_offer));
    if (configuration.AddressableIcon().RuntimeKey().IsValid())
        _thumbnail->LoadThumbnail(configuration.AddressableIcon()).Forget();
    ShowDiscount(*_offer);
    if (!_offer->ExpiresAt.empty()) {
        Show(_expiryObject, true);
        _expiryCountdown->SetTotalRemainingTimeISeconds(
            static_cast<float>(_offer->GetRemainingTimeInSeconds()));
    }
}

std::string StoreCellView::PriceOf(const OfferData& offer) const {
    const auto* price = std::get_if<CurrencyPrice>(&offer.Price);
    if (!price)
        return OfferPriceDataExtensions::ToCurrencyAndPriceString(offer.Price);
    const std::optional<int> gems = price->Value.TryGetValue(Currency::HardCurrency);
    // A price of 0 gems is shown only if the offer costs no soft currency either.
    const bool isInGems = gems && (*gems > 0 || price->Value[Currency::SoftCurrency] <= 0);
    if (!isInGems || !Utils::ServiceLocator::TryGet<Localization::LocalizationSystem>())
        return "---";
    return _priceKey.Localize(*gems);
}

void StoreCellView::ShowDiscount(const OfferData& offer) {
    const CurrencyPrice* price = nullptr;
    const CurrencyPrice* previousPrice = nullptr;
    if (offer.PreviousOffer) {
        price = std::get_if<CurrencyPrice>(&offer.Price);
        previousPrice = std::get_if<CurrencyPrice>(&offer.PreviousOffer->Price);
        if (!price || !previousPrice)
            return;
    }
    const int fullPrice = previousPrice ? previousPrice->Value[Currency::HardCurrency] : 0;
    const bool isDiscount = fullPrice != 0;
    Show(_discountObject, isDiscount);
    Show(_fullPriceObject, isDiscount);
    if (!isDiscount)
        return;
    _discountPercent->SetText(LocalizationKey("StoreCardTagDiscount", "{0}% off")
            .Localize(PercentOff(price->Value[Currency::HardCurrency], fullPrice)));
    _fullPrice->SetText(ToText(fullPrice) + " " + Gem);
}

}
