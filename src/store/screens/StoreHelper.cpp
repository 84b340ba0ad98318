/*
 * Gives the rest of the game static functions to open the store, ask about purchases and query
 * offers. The opening functions pack their arguments into a StoreScreenData and send it to the
 * ScreenManager with a config from the ScreenRegistry; StoreModel later filters the offers by that
 * data. The class keeps no state and looks the services up at each call. OfferIsAvailable expects
 * the catalogue to exist, which is certain after WaitUntilReady, while OfferWithTagIsAvailable
 * copes with a missing one.
 */
#include "store/screens/StoreHelper.h"

#include "engine/tasks/Waits.h"
#include "session/purchases/PurchaseService.h"
#include "store/catalogue/DynamicStoreService.h"
#include "ui/popups/Question.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;
using Localization::LocalizationKey;
using Main::ScreenRegistry;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using UI::GenericPopup;
using UI::Question;
using Utils::ServiceLocator;
using WalletSystem::Currency;
using enum StoreScreenData::StoreScreenSession;

namespace {

// IsStoreShown recognizes the store by the config of this key, so it has to be the key that
// ShowScreen uses.
constexpr std::string_view StoreScreenKey = "StoreScreen";
constexpr std::string_view HardCurrencyPopupKey = "ContextualHardCurrencyStorePopup";
constexpr std::string_view ContentPassPopupKey = "ContextualContentPassStorePopup";

void ShowScreen(const StoreScreenData& data) {
    ServiceLocator::Get<ScreenManager>()->SendTrigger(
        ServiceLocator::Get<ScreenRegistry>()->GetScreenConfig(StoreScreenKey), data, WhenBusy::Enqueue);
}

// The player may press twice before the popup covers what he has pressed, so the command is not enqueued.
void ShowPopup(std::string_view key, const StoreScreenData& data) {
    ServiceLocator::Get<ScreenManager>()->SendTrigger(
        ServiceLocator::Get<ScreenRegistry>()->GetPopupConfig(key), data, WhenBusy::Drop);
}

// Chooses the price text for the purchase question. A price of 50 gems gives the number alone, 0
// gems with some soft currency gives the general text with the currency, and 0 of both gives
// "FREE".
std::string PriceText(const OfferPriceData& price) {
    const auto* inGame = std::get_if<CurrencyPrice>(&price);
    const std::optional<int> gems =
        inGame ? inGame->Value.TryGetValue(Currency::HardCurrency) : std::optional<int>();
    // An empty optional compares as less than 1, so a price without gems falls through to the next
    // test.
    if (gems >= 1)
        return LocalizationKey("StoreCardPrice", "{0}").Localize(ToText(*gems));
    // The order of the two conditions matters: inGame can be null, but then gems is empty too, and
    // the right side isn't evaluated.
    if (!gems || inGame->Value[Currency::SoftCurrency] > 0)
        return OfferPriceDataExtensions::ToCurrencyAndPriceString(price);
    return LocalizationKey("StoreCardFree", "FREE").Localize();
}

}

void StoreHelper::ShowContentPassScreen(Origin origin) {
    ShowScreen(StoreScreenData(origin));
}

void StoreHelper::ShowCurrenciesScreen(Origin origin) {
    ShowScreen(StoreScreenData(origin, Currencies));
}

bool StoreHelper::IsStoreShown() {
    const auto manager = ServiceLocator::TryGet<ScreenManager>();
    // Without a screen manager the answer is false, so this can be called before the manager is
    // registered.
    return manager && manager->CurrentScreenConfig() ==
                          ServiceLocator::Get<ScreenRegistry>()->GetScreenConfig(StoreScreenKey);
}

void StoreHelper::ShowContextualHardCurrencyOfferPopup(
    Origin origin, const std::string& offerId, Callback<void()> onPurchaseSuccess) {
    // Without an id, the popup would show all offers of the store.
    if (!offerId.empty())
        ShowPopup(HardCurrencyPopupKey,
            StoreScreenData(origin, Beginning, offerId, nullptr, std::move(onPurchaseSuccess)));
}

void StoreHelper::ShowContextualRecommendedHardCurrencyPackPopup(
    Origin origin, const std::string& offerId, Callback<void()> onPurchaseSuccess) {
    // An empty id does nothing here either, because the called function checks it.
    ShowContextualHardCurrencyOfferPopup(origin, offerId, std::move(onPurchaseSuccess));
}

void StoreHelper::ShowContextualContentPassOfferPopup(Origin origin,
    const ItemSystem::ContentPass::ContentPassItem& contentPassItem, Callback<void()> onPurchaseSuccess) {
    // The tag decides which offers appear: StoreModel doesn't look at the offer id when a tag is
    // set.
    ShowPopup(ContentPassPopupKey,
        StoreScreenData(origin, Beginning, "", contentPassItem.ContentPassTag, std::move(onPurchaseSuccess)));
}

void StoreHelper::ShowHardCurrencyPurchaseConfirmationPopup(
    const LocalizationKey& title, const OfferData& data, Callback<void()> confirmCallback) {
    const auto question = Make<Question>();
    // The cancel button and the last field share this answer, which carries no callback, so
    // confirmCallback is attached to the OK button alone.
    const Callback<void()> cancel = question->Answer();
    // In the default body, {0} is the localized title and {1} the price text: "Castle" at 50 gems
    // gives "Do you want to purchase Castle for 50 gems?".
    question->Show({LocalizationKey("ConfirmPurchaseTitle", "Proceed with purchase?").Localize(),
                       LocalizationKey("ConfirmPurchaseBody", "Do you want to purchase {0} for {1} gems?")
                           .Localize(title.Localize(), PriceText(data.Price)),
                       {LocalizationKey("ConfirmPurchaseOkButton", "OK").Localize(),
                           question->Answer(std::move(confirmCallback))},
                       GenericPopup::Args::ButtonInfo(
                           LocalizationKey("ConfirmPurchaseCancelButton", "CANCEL").Localize(), cancel),
                       cancel},
        WhenBusy::Enqueue);
}

void StoreHelper::ShowCantAffordPopup(Callback<void()> onClick) {
    const auto message = Make<Question>();
    // The empty braces are in the place where the purchase question has its cancel button. The
    // last answer has no callback, so onClick belongs to the OK button.
    message->Show({LocalizationKey("CantAffordPopupTitle", "Can't afford!").Localize(),
                      LocalizationKey("CantAffordPopupBody", "Buy HC").Localize(),
                      {LocalizationKey("CantAffordPopupOkButton", "OK").Localize(),
                          message->Answer(std::move(onClick))},
                      {}, message->Answer()},
        WhenBusy::Enqueue);
}

Task<> StoreHelper::WaitUntilReady(CancellationToken token) {
    using PurchaseSystem::PurchaseService;
    // The purchase service is created after the catalogue.
    const auto isConnected = [] {
        const auto purchases = ServiceLocator::TryGet<PurchaseService>();
        // The service can exist before its completion source is set, and the source is
        // dereferenced after this wait, so both are tested.
        return purchases && purchases->InitializationCompletionSource;
    };
    co_await WaitUntil(isConnected, token);
    // The token is attached to this second wait as well, so that the caller can cancel in either
    // phase.
    co_await AttachToken(
        ServiceLocator::Get<PurchaseService>()->InitializationCompletionSource->Task(), token);
}

bool StoreHelper::OfferIsAvailable(std::string_view offerId) {
    // The first valid entry with the id decides. An entry with the same id that isn't valid is
    // passed over and the search goes on; without a match the result is false.
    for (const auto& [cell, offer] : ServiceLocator::Get<DynamicStoreService>()->GetAllOfferInformation()) {
        // The id must be compared first: the validity check fails on malformed dates, and those of other
        // offers must not matter.
        if (offer->Id == offerId && offer->IsValidOfferDataRecursive())
            return !UserHasItem(*offer->Product.Content.Items);
    }
    return false;
}

bool StoreHelper::OfferWithTagIsAvailable(std::string_view offerTag) {
    const auto catalogue = ServiceLocator::TryGet<DynamicStoreService>();
    // The offer is null if the catalogue is missing or the tag is empty, and no lookup is made
    // then.
    const Offering offer = catalogue && !offerTag.empty() ? catalogue->GetOfferByTag(offerTag) : nullptr;
    // Finding the tag isn't enough: the id is checked again for a card, validity and ownership.
    return offer && OfferIsAvailable(offer->Id);
}

bool StoreHelper::UserHasItem(const std::vector<ProductItemData>& productItemDataList) {
    const auto profile = ServiceLocator::Get<ProfileSystem::PrivateProfileService>();
    // One owned item is enough: a bundle of three items of which the player has one counts as
    // owned, so it is neither available nor listed by StoreModel. An empty list gives false.
    return std::ranges::any_of(
        productItemDataList, [&](const ProductItemData& item) { return profile->UserOwnsItem(item.Id); });
}

}
