#pragma once

#include "engine/tasks/Cancellation.h"
#include "store/screens/StoreScreenData.h"
#include "world/items/ContentPassItem.h"
#include "world/offers/OfferData.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// Opens the store and its popups from anywhere in the game, and tells which offers are available.
class StoreHelper {
public:
    using Origin = StoreScreenData::StoreScreenOrigin;

    StoreHelper() = delete;

    // --- The store ---

    static void ShowContentPassScreen(Origin origin);

    // Opens the store at the section with gems.
    static void ShowCurrenciesScreen(Origin origin);
    // Whether the store's screen is the current one.
    static bool IsStoreShown();

    // --- Popups with single offers. The optional callback is called after each purchase. ---

    // Does nothing if the id is empty.
    static void ShowContextualHardCurrencyOfferPopup(
        Origin origin, const std::string& offerId, Engine::Callback<void()> onPurchaseSuccess = {});
    static void ShowContextualRecommendedHardCurrencyPackPopup(
        Origin origin, const std::string& offerId, Engine::Callback<void()> onPurchaseSuccess = {});

    // Shows all offers that contain the content pass.
    static void ShowContextualContentPassOfferPopup(Origin origin,
        const ItemSystem::ContentPass::ContentPassItem& contentPassItem,
        Engine::Callback<void()> onPurchaseSuccess = {});

    // --- Popups before a purchase ---

    // Asks the player to confirm the purchase. The title is the product's name in the question.
    static void ShowHardCurrencyPurchaseConfirmationPopup(const Localization::LocalizationKey& title,
        const OfferData& data, Engine::Callback<void()> confirmCallback);

    static void ShowCantAffordPopup(Engine::Callback<void()> onClick);

    // --- Availability ---

    // Completes when the catalogue and the player's profile are loaded: only then is it known what can be
    // bought. Cancelled with the token, or if the connection ends.
    static Engine::Task<> WaitUntilReady(Engine::CancellationToken token = {});

    // Whether the offer has a card and has not expired, and the player owns none of its items.
    static bool OfferIsAvailable(std::string_view offerId);

    // Like OfferIsAvailable, for the first offer with this display tag.
    static bool OfferWithTagIsAvailable(std::string_view offerTag);

    // Whether the player owns any of the items.
    static bool UserHasItem(const std::vector<ProductItemData>& productItemDataList);

    static bool IsNeededOfferForView(const OfferData& data, std::string_view offerId) {
        return data.Id == offerId;
    }
};

}
