#include "engine/core/Runtime.h"
#include "engine/device/Files.h"
#include "foundation/services/ServiceLocator.h"
#include "Limit.h"
#include "localserver/ContentServer.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "store/catalogue/DynamicStoreService.h"
#include "store/catalogue/StoreConstants.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using CustomWalk::CustomWalkItem;
using ProfileSystem::PrivateProfileService;
using Store::DynamicStoreService;
using Store::StoreCellConfiguration;
using Utils::ServiceLocator;

namespace {

// Each time the wardrobe opens, it asks for every garment whether the store sells it. This must not depend on
// the size of the store.
const Limit LargeStoresAreFree("ShowPacksOfLargeStore", 2, "ShowPacksOfSmallStore");

constexpr int Packs = 1000;

void BuildSettings(Configuration::Settings& settings) {
    settings._configurationSections = {Make<Configuration::NetworkingConfiguration>()};
}

Ref<TagSystem::Tag> MakeTag(TagSystem::TagCategory category) {
    const auto tag = Make<TagSystem::Tag>();
    tag->Id = "tag";
    tag->Category = category;
    return tag;
}

// Counts which of a thousand items that the player doesn't own can be shown, with a store that sells `offers`
// of them.
void ShowPacks(benchmark::State& state, int offers) {
    Runtime game;
    // The store caches its catalogue in the data folder.
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "benchmark_store";
    SetDataFolder(folder.string());
    std::filesystem::remove_all(folder);
    AssetOf(BuildSettings);

    const auto pack = MakeTag(TagSystem::TagCategory::StorePack);
    ItemSystem::ItemList items;
    for (int id = 1; id <= Packs; ++id) {
        const auto walk = Make<CustomWalkItem>();
        walk->_id = id;
        walk->_itemTags = {pack};
        items.emplace_back(walk);
    }
    ServiceLocator::Add(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{items}));

    std::string documents;
    std::vector<Ref<StoreCellConfiguration>> cards;
    for (int i = 0; i < offers; ++i) {
        const std::string id = std::to_string(i);
        documents += (i > 0 ? "," : "") + (R"({"offerId": ")" + id) +
                     R"(", "product": {"content": {"itemsV2": [{"itemId": )" +
                     std::to_string(items[static_cast<std::size_t>(i)]->Id()) + "}]}}}";
        cards.push_back(Make<StoreCellConfiguration>());
        cards.back()->_offerId = id;
        cards.back()->_tag = MakeTag(TagSystem::TagCategory::Default);
    }
    LocalServer::ContentServer server;
    server.Publish("store", R"({"offerGroups": [{"offers": [)" + documents + "]}]}");
    Part<Store::StoreSettings>().PublicKey = server.PublicKey();
    const auto store = Make<DynamicStoreService>(
        std::vector<DynamicStoreService::Cell>(cards.begin(), cards.end()), Store::GeoLocation());
    const Task<> load = store->Initialize({server.Url() + "store"});
    while (!load.IsCompleted()) {
        game.WaitForPostedWork(1);
        game.Turn(0);
    }

    const auto profile = Make<PrivateProfileService>();
    profile->SetOfferLookup([store](int item) { return store->GetOfferIdForItem(item) != nullptr; });
    long shown = 0;
    for (auto _ : state) {
        shown =
            std::ranges::count_if(items, [&](const auto& item) { return profile->ItemCanBeShown(*item); });
    }
    if (shown != offers)
        state.SkipWithError("The store does not sell what it should.");
}

void ShowPacksOfSmallStore(benchmark::State& state) {
    ShowPacks(state, 10);
}

void ShowPacksOfLargeStore(benchmark::State& state) {
    ShowPacks(state, Packs);
}

BENCHMARK(ShowPacksOfSmallStore);
BENCHMARK(ShowPacksOfLargeStore);

}
