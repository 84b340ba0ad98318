#include "store/catalogue/DynamicStoreService.h"

#include "engine/core/Runtime.h"
#include "engine/device/KeyValueStore.h"
#include "foundation/services/ServiceLocator.h"
#include "store/catalogue/StoreDownload.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Store {

using namespace Engine;
using WalletSystem::Currency;
using WalletSystem::Money;

namespace {

bool ContainsItem(const OfferData& offer, int itemId) {
    const std::vector<ProductItemData>& items = *offer.Product.Content.Items;
    return std::ranges::find(items, itemId, &ProductItemData::Id) != items.end();
}

// Whether this device loads the publication for the first time. Stores that it has seen it.
bool IsNew(const Store& store) {
    auto& seen = Part<KeyValueStore>();
    const std::string key = Format("store{0}{1}", store.storeId, store.publicationId);
    if (seen.Has(key))
        return false;
    seen.SetInt(key, 1);
    seen.Save();
    return true;
}

}

DynamicStoreService::DynamicStoreService(std::vector<Cell> cellConfigurations, GeoLocation geoLocation)
    : _listOfCellConfigurations(std::move(cellConfigurations))
    , _customer{std::string(GetCurrentBillingPlatform()), std::move(geoLocation),
          std::string(DEFAULT_OFFER_COUNTRY)} {
    for (const Cell& cell : _listOfCellConfigurations) {
        if (cell->Tag()->Category == TagSystem::TagCategory::ContentPass)
            _contentPassCellConfigurationMap.Add(cell->Tag()->Id, cell);
    }
}

Task<> DynamicStoreService::Initialize(std::vector<std::string> urls) {
    const Task<> load = Load(std::move(urls));
    load.Then([self = Ref(this)] {
        self->IndexCells();
        self->InitializationCompletionSource.TrySetResult();
    });
    return load;
}

Task<> DynamicStoreService::Load(std::vector<std::string> urls) {
    std::vector<Task<std::optional<std::string>>> fetches;
    for (const std::string& url : urls)
        fetches.push_back(FetchStoreJson(url));
    const std::vector<std::optional<std::string>> texts = co_await AllOf(std::move(fetches));
    std::vector<Store> stores;
    for (const std::optional<std::string>& text : texts) {
        if (const std::optional<Store> store = FromJson<Store>(text.value_or("")))
            stores.push_back(*store);
    }
    for (const Store& store : stores) {
        ShouldShowStoreNotification |= IsNew(store);
        IndexStore(store);
    }
}

void DynamicStoreService::IndexStore(const Store& store) {
    std::vector<Offering>& offers = _offersByStore.Set(store.storeId, {});
    std::vector<OfferGroupData>& groups = _stores.Set(store.storeId, {});
    for (const OfferGroup& document : store.offerGroups) {
        std::vector<Offering>& sameGroup = _offersByGroup[document.offerGroupId];
        const OfferGroupData& group = groups.emplace_back(document.ToOfferGroupData(_customer));
        for (const OfferData& data : *group.Offers) {
            const Offering offer(group.Offers, &data);
            offers.push_back(offer);
            _offerByOfferId.Set(offer->Id, offer);
            if (offer->PreviousOffer)
                _offerByOfferId.Set(offer->PreviousOffer->Id, offer->PreviousOffer);
            sameGroup.push_back(offer);
        }
    }
}

void DynamicStoreService::IndexCells() {
    for (const Cell& cell : _listOfCellConfigurations) {
        if (const Offering* offer = _offerByOfferId.Find(cell->OfferId()))
            _offeredCells.emplace_back(cell, *offer);
    }
    std::ranges::stable_partition(
        _offeredCells, [](const CellAndOffer& offered) { return offered.second->PreviousOffer != nullptr; });
    for (const auto& [cell, offer] : _offeredCells) {
        for (const ProductItemData& item : *offer->Product.Content.Items)
            _offerByItemId.try_emplace(item.Id, offer);
    }
}

Offering DynamicStoreService::GetOfferByTag(std::string_view tag) const {
    for (const auto& [id, offer] : _offerByOfferId) {
        if (std::ranges::find(*offer->Tags, tag) != offer->Tags->end())
            return offer;
    }
    return nullptr;
}

Offering DynamicStoreService::GetContentPassOfferByTag(const TagSystem::Tag& tag) const {
    const auto pass = Utils::ServiceLocator::Get<ItemSystem::ItemService>()->ContentPassForTag(tag);
    if (!pass)
        return nullptr;
    for (const auto& [id, offer] : _offerByOfferId) {
        if (ContainsItem(*offer, pass->Id()))
            return offer;
    }
    return nullptr;
}

std::string DynamicStoreService::GetRecommendedHardCurrencyPack(const Money& cost) const {
    Offering smallest;
    const auto gemsOf = [](const Offering& offer) {
        return offer->Product.Content.Currency[Currency::HardCurrency];
    };
    for (const Cell& cell : _listOfCellConfigurations) {
        const Offering offer = _offerByOfferId.ValueOr(cell->OfferId(), nullptr);
        if (offer && Money::CanAfford(offer->Product.Content.Currency, cost) &&
            (!smallest || gemsOf(offer) < gemsOf(smallest)))
            smallest = offer;
    }
    return smallest ? smallest->Id : "";
}

DynamicStoreService::CellAndOffer DynamicStoreService::GetCellForTag(const TagSystem::Tag& tag) const {
    const Cell& cell = _contentPassCellConfigurationMap.At(tag.Id);
    return {cell, _offerByOfferId.ValueOr(cell->OfferId(), nullptr)};
}

std::vector<Resource> DynamicStoreService::GetGoodsResourceList(std::string_view offerId) const {
    std::vector<Resource> resources;
    if (const Offering* offer = _offerByOfferId.Find(offerId)) {
        for (const ProductItemData& item : *(*offer)->Product.Content.Items)
            resources.emplace_back("item_" + ToText(item.Id), item.Quantity);
    }
    return resources;
}

DynamicStoreService::Cell DynamicStoreService::GetCellForOffer(std::string_view offerId) const {
    const auto found = std::ranges::find_if(
        _listOfCellConfigurations, [&](const Cell& cell) { return cell->OfferId() == offerId; });
    return found == _listOfCellConfigurations.end() ? nullptr : *found;
}

}
