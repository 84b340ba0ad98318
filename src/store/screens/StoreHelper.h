#pragma once

#include "engine/tasks/Cancellation.h"
#include "store/screens/StoreScreenData.h"
#include "world/items/ContentPassItem.h"
#include "world/offers/OfferData.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// Opens the store from anywhere in the game, and tells what can be bought there.
class StoreHelper {
public:
    using Origin = StoreScreenData::StoreScreenOrigin;

    StoreHelper() = delete;

    // --- The store ---

    static void ShowContentPassScreen(Origin origin);

    // The same, at the offers of gems.
    static void ShowCurrenciesScreen(Origin origin);

    // --- Popups with single offers. The callback is called after each purchase, and may be none. ---

    // Does nothing without an id.
    static void ShowContextualHardCurrencyOfferPopup(
        Origin origin, const std::string& offerId, Engine::Callback<void()> onPurchaseSuccess = {});
    static void ShowContextualRecommendedHardCurrencyPackPopup(
        Origin origin, const std::string& offerId, Engine::Callback<void()> onPurchaseSuccess = {});

    // All offers of a pass.
    static void ShowContextualContentPassOfferPopup(Origin origin,
        const ItemSystem::ContentPass::ContentPassItem& contentPassItem,
        Engine::Callback<void()> onPurchaseSuccess = {});

    // --- Questions before a purchase ---

    // Asks whether to buy the offer, which is called by this title.
    static void ShowHardCurrencyPurchaseConfirmationPopup(const Localization::LocalizationKey& title,
        const OfferData& data, Engine::Callback<void()> confirmCallback);

    static void ShowCantAffordPopup(Engine::Callback<void()> onClick);

    // --- What can be bought ---

    // Ends once the catalogue and what the player has are known: before that, nobody can tell what is for
    // sale. Cancelled with the token, or if the connection goes.
    static Engine::Task<> WaitUntilReady(Engine::CancellationToken token = {});

    // Whether there is a card for the offer, it has not expired, and the player has nothing of it.
    static bool OfferIsAvailable(std::string_view offerId);

    // The same for the first offer that is displayed with the tag.
    static bool OfferWithTagIsAvailable(std::string_view offerTag);

    // Whether the player has any of the items.
    static bool UserHasItem(const std::vector<ProductItemData>& productItemDataList);

    static bool IsNeededOfferForView(const OfferData& data, std::string_view offerId) {
        return data.Id == offerId;
    }
};

}
