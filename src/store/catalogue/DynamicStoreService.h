#pragma once

#include "engine/tasks/Task.h"
#include "foundation/analytics/events/Resource.h"
#include "store/catalogue/StoreCellConfiguration.h"
#include "world/items/ContentPassItem.h"
#include "world/offers/StoreDocument.h"

namespace Quenlow::Zimbary::Gameplay::Store {

using ContentPassStore::ScrollView::StoreCellConfiguration;
using Vostra::VXCore::Analytics::Scripts::DefaultEvents::Parameters::Resource;

// An offer of the catalogue, or none.
using Offering = std::shared_ptr<const OfferData>;

// The catalogues of the stores: downloads them once and gives access to their offers, including expired ones.
// A service. It has no offers until the catalogues are loaded.
class DynamicStoreService final : public Engine::Counted {
public:
    using Cell = Engine::Handle<StoreCellConfiguration>;
    using CellAndOffer = std::pair<Cell, Offering>;

    static constexpr std::string_view MAIN_STORE_ID = "main-store";
    static constexpr std::string_view DEFAULT_OFFER_COUNTRY = "DEFAULT";
    static constexpr std::string_view CONTENT_HASH_HEADER = "etag";
    static constexpr std::string_view IF_NONE_MATCH_HEADER = "If-None-Match";

    // Throws if two cards for content passes have the same tag.
    DynamicStoreService(std::vector<Cell> cellConfigurations, GeoLocation geoLocation);

    // Loads the catalogues from these addresses. Call it once. A store that can't be reached is left out.
    // Fails if a catalogue can't be parsed.
    Engine::Task<> Initialize(std::vector<std::string> urls);

    // Completes when loading has ended, also if it failed.
    const Engine::TaskSource<> InitializationCompletionSource;

    // Whether a catalogue has been published that this device had not loaded in an earlier run.
    bool ShouldShowStoreNotification = false;

    // The offer groups of each store by its id.
    const Engine::OrderedMap<std::string, std::vector<OfferGroupData>>& Stores() const { return _stores; }

    const std::vector<Cell>& ListOfCellConfigurations() const { return _listOfCellConfigurations; }

    // All cards with a known offer, and these offers. Discounted offers come first.
    const std::vector<CellAndOffer>& GetAllOfferInformation() const { return _offeredCells; }

    // The first offer with this display tag, or none.
    Offering GetOfferByTag(std::string_view tag) const;

    // The first offer that contains the tag's content pass, or none.
    Offering GetContentPassOfferByTag(const TagSystem::Tag& tag) const;

    // The first offer that has a card and contains the item, or none.
    const Offering& GetOfferIdForItem(int itemId) const {
        static const Offering none;
        const auto found = _offerByItemId.find(itemId);
        return found == _offerByItemId.end() ? none : found->second;
    }

    // The id of the smallest pack of gems that covers the cost, or an empty text.
    std::string GetRecommendedHardCurrencyPack(const WalletSystem::Money& cost) const;

    // The card for the tag's content pass, and its offer or none. Throws KeyNotFoundError if there is no such
    // card.
    CellAndOffer GetCellForTag(const TagSystem::Tag& tag) const;

    // Throws KeyNotFoundError for an unknown id.
    const std::vector<Offering>& GetGroupById(std::string_view id) const { return _offersByGroup.At(id); }

    // Throws KeyNotFoundError for an unknown id.
    const Offering& GetOfferById(std::string_view id) const { return _offerByOfferId.At(id); }

    // Throws KeyNotFoundError for an unknown id.
    const std::vector<Offering>& GetStoreOffersByStoreId(std::string_view id) const {
        return _offersByStore.At(id);
    }

    // An offer's items in the form that analytics events need; empty for an unknown id.
    std::vector<Resource> GetGoodsResourceList(std::string_view offerId) const;

    // The first card for the offer, or none.
    Cell GetCellForOffer(std::string_view offerId) const;

    static std::string_view GetCurrentBillingPlatform() { return "ANDROID"; }

private:
    using OffersById = Engine::OrderedMap<std::string, std::vector<Offering>>;

    Engine::Task<> Load(std::vector<std::string> urls);
    void IndexStore(const Store& store);
    // Builds the lookup tables for cards and items.
    void IndexCells();

    OffersById _offersByStore;
    Engine::OrderedMap<std::string, Offering> _offerByOfferId;
    OffersById _offersByGroup;
    Engine::OrderedMap<std::string, std::vector<OfferGroupData>> _stores;
    const std::vector<Cell> _listOfCellConfigurations;
    const Customer _customer;
    Engine::OrderedMap<std::string, Cell> _contentPassCellConfigurationMap;
    std::vector<CellAndOffer> _offeredCells;
    std::unordered_map<int, Offering> _offerByItemId;
};

}
