#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "engine/net/TimeLimits.h"
#include "foundation/downloads/WebRequestValidator.h"
#include "foundation/security/HashGenerator.h"
#include "foundation/services/ServiceLocator.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "store/catalogue/DynamicStoreService.h"
#include "store/catalogue/StoreCacheFetcher.h"
#include "store/catalogue/StoreConstants.h"
#include "store/cells/ItemScreenModel.h"
#include "store/screens/StoreHelper.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"
#include "support/Publisher.h"
#include "world/items/ItemService.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ProfileSystem::PrivateProfileService;
using Store::DynamicStoreService;
using Store::Offering;
using Store::StoreCellConfiguration;
using Store::ContentPassStore::StoreHelper;
using TagSystem::TagCategory;
using testing::ElementsAre;
using testing::HasSubstr;

using Utils::ServiceLocator;
using Utils::DownloadAPI::WebRequestValidator;
using WalletSystem::Currency;
using WalletSystem::Money;

namespace {

void BuildSettings(Configuration::Settings& settings) {
    const auto networking = Make<Configuration::NetworkingConfiguration>();
    networking->_protocolVersion = "2.10.3";
    settings._configurationSections = {networking};
}

std::string IdOf(const Offering& offer) {
    return offer ? offer->Id : "";
}

}

// A store that publishes signed catalogues.
class CatalogueTest : public EngineTest {
protected:
    struct Reply {
        std::string Body;
        std::optional<std::string> Tag;
        int Status = 200;
        bool IsSigned = true;
        // The body then comes in ten parts.
        std::chrono::milliseconds BeforeEachPart{};
    };

    static void SetUpTestSuite() { Owner = std::make_unique<Publisher>(); }

    static void TearDownTestSuite() { Owner.reset(); }

    CatalogueTest() {
        Log::SetPrinted(false);
        AssetOf(BuildSettings);
        Part<Store::StoreSettings>().PublicKey = Owner->PublicKey();
        ServiceLocator::Add(Own);
    }

    static std::string Document(const std::string& groups, int publication = 1) {
        return R"({"storeId": "main-store", "publicationId": )" + ToText(publication) +
               R"(, "offerGroups": [)" + groups + "]}";
    }

    void Serve(const std::string& version, const Reply& reply) {
        Server.On("GET", "/" + version, [reply](const auto&, httplib::Response& response) {
            response.status = reply.Status;
            if (reply.Tag)
                response.set_header("ETag", *reply.Tag);
            if (reply.Body.empty())
                return;
            using Quenlow::Security::Scripts::Hash::HashAlgorithm;
            using Quenlow::Security::Scripts::Hash::HashGenerator;
            response.set_content_provider(reply.Body.size(), "application/json",
                [reply](std::size_t offset, std::size_t left, httplib::DataSink& sink) {
                    std::this_thread::sleep_for(reply.BeforeEachPart);
                    const std::size_t part = reply.BeforeEachPart.count() ? reply.Body.size() / 10 : left;
                    return sink.write(reply.Body.data() + offset, std::min(part, left));
                });
            response.set_header(std::string(WebRequestValidator::CHECKSUM_HEADER_NAME),
                HashGenerator::GetHash(HashAlgorithm::Sha256, reply.Body));
            response.set_header(std::string(WebRequestValidator::SIGNATURE_HEADER_NAME),
                Owner->Sign(reply.IsSigned ? reply.Body : "something else"));
        });
    }

    static Ref<StoreCellConfiguration> Card(
        const std::string& offer, const char* tag = "default", TagCategory category = TagCategory::Default) {
        const auto card = Make<StoreCellConfiguration>();
        card->_offerId = offer;
        card->_tag = Make<TagSystem::Tag>();
        card->_tag->Id = tag;
        card->_tag->Category = category;
        return card;
    }

    // Makes the store service as the game does when it starts, with a card for each offer.
    Ref<DynamicStoreService> Start(const std::vector<std::string>& offers = {}) {
        for (const std::string& offer : offers)
            Cards.push_back(Card(offer));
        const auto service = Make<DynamicStoreService>(
            std::vector<DynamicStoreService::Cell>(Cards.begin(), Cards.end()), Store::GeoLocation());
        Await(service->Initialize({Server.Url("/{0}")}));
        return service;
    }

    // The requests since the last call, each with the catalogue version that it names.
    std::vector<std::string> NewRequests() {
        std::vector<std::string> newRequests;
        const auto requests = Server.Requests();
        for (; _reportedRequests < requests.size(); ++_reportedRequests)
            newRequests.push_back(requests[_reportedRequests].path + " " +
                                  requests[_reportedRequests].get_header_value("If-None-Match"));
        return newRequests;
    }

    void Receive(int item) {
        ProfileSystem::Inventory::Contents contents;
        contents.Set(item, 1);
        Own->Profile()->SetInventory(Own->Profile()->Inventory() + contents);
    }

    static inline std::unique_ptr<Publisher> Owner;
    HttpServer Server;
    const Ref<PrivateProfileService> Own = Make<PrivateProfileService>();
    std::vector<Ref<StoreCellConfiguration>> Cards;

private:
    std::size_t _reportedRequests = 0;
};

TEST_F(CatalogueTest, IsTakenFromTheCacheWhileItsVersionIsUnchanged) {
    const std::string first = Document(R"({"offerGroupId": "first"})", 12);
    Serve("2_10_3", {first, "T1"});
    EXPECT_TRUE(Start()->ShouldShowStoreNotification);
    EXPECT_THAT(NewRequests(), ElementsAre("/2_10_3 "));
    EXPECT_EQ(Part<KeyValueStore>().GetInt("storemain-store12"), 1);

    Serve("2_10_3", {"", "T1", 304});
    const auto again = Start();
    EXPECT_THAT(NewRequests(), ElementsAre("/2_10_3 T1"));
    EXPECT_TRUE(again->GetGroupById("first").empty());
    EXPECT_FALSE(again->ShouldShowStoreNotification) << "it has been seen";

    // With an unchanged version, the cached catalogue counts, not the body.
    Serve("2_10_3", {Document(R"({"offerGroupId": "second"})"), "T1"});
    EXPECT_NO_THROW((void)Start()->GetGroupById("first"));
    Serve("2_10_3", {Document(R"({"offerGroupId": "second"})", 13), "T2"});
    EXPECT_TRUE(Start()->ShouldShowStoreNotification);
    NewRequests();

    // A reply without a version can't be kept.
    Serve("2_10_3", {first, std::nullopt});
    EXPECT_NO_THROW((void)Start()->GetGroupById("first"));
    Start();
    EXPECT_THAT(NewRequests(), ElementsAre("/2_10_3 T2", "/2_10_3 "));
}

TEST_F(CatalogueTest, AnUnchangedCatalogueIsKeptWhenAnotherOneReplacesItInTheCache) {
    Serve("2_10_3", {Document(R"({"offerGroupId": "first"})"), "T1"});
    Start();
    Serve("2_10_3", {"", "T1", 304});
    const auto service =
        Make<DynamicStoreService>(std::vector<DynamicStoreService::Cell>(), Store::GeoLocation());
    const Task<> load = service->Initialize({Server.Url("/{0}")});
    // The download from another address ends while this one still waits for its reply.
    const std::string other = Document(R"({"offerGroupId": "other"})");
    Make<Store::StoreCacheFetcher>()->UpdateCache(
        std::string(Store::StoreConstants::STORE_JSON), Bytes(other.begin(), other.end()), "T2");
    Await(load);
    EXPECT_NO_THROW((void)service->GetGroupById("first"));
}

TEST_F(CatalogueTest, FallsBackToTheLatestCatalogueButNeverToAnOldCopy) {
    const std::string old = Document(R"({"offerGroupId": "old"})");
    const std::string latest = Document(R"({"offerGroupId": "latest"})");
    const std::string url = Server.Url("/2_10_3");
    const std::pair<Reply, std::string> cases[] = {
        {{"", {}, 404}, "There was an error with request url " + url},
        {{old, "T1", 200, false}, "Security Error: Signature verification failed"},
        {{"", {}, 304}, "Store response for " + url + " has no content and there is no valid cache for it"},
        {{"", "T9", 200}, "Store response for " + url + " has no content and there is no valid cache for it"},
    };
    for (const auto& [reply, message] : cases) {
        SCOPED_TRACE(message);
        Serve("latest", {"", {}, 404});
        Serve("2_10_3", {old, "T1"});
        EXPECT_EQ(Start()->Stores().Count(), 1u);
        NewRequests();
        Serve("2_10_3", reply);
        EXPECT_TRUE(Start()->Stores().IsEmpty());
        EXPECT_THAT(NewRequests(), ElementsAre("/2_10_3 T1", "/latest T1"));
        EXPECT_THAT(Log::Recent(), testing::Contains(testing::Field(&LogEntry::Message, HasSubstr(message))));
        Serve("latest", {latest, "T3"});
        EXPECT_NO_THROW((void)Start()->GetGroupById("latest"));
    }
}

TEST_F(CatalogueTest, EndsLoadingAlsoWhenItCannotBeRead) {
    Serve("2_10_3", {R"({"storeId": 1})", "T1"});
    const auto service =
        Make<DynamicStoreService>(std::vector<DynamicStoreService::Cell>(), Store::GeoLocation());
    const Task<> load = service->Initialize({Server.Url("/{0}")});
    EXPECT_FALSE(service->InitializationCompletionSource.Task().IsCompleted());
    EXPECT_THROW(Await(load), FormatError);
    EXPECT_TRUE(service->InitializationCompletionSource.Task().HasSucceeded());
}

TEST_F(CatalogueTest, EndsLoadingAlsoWhenNobodyAnswers) {
    Part<TimeLimits>().Factor = 0.01;
    const RawServer silent("", RawServer::Afterwards::FallSilent);
    const auto service =
        Make<DynamicStoreService>(std::vector<DynamicStoreService::Cell>(), Store::GeoLocation());
    Await(service->Initialize({silent.Url("/{0}")}));
    EXPECT_EQ(service->Stores().Count(), 0u);
}

TEST_F(CatalogueTest, IsUsedAlsoWhenTheDiskHasNoRoomForIt) {
    // No folder can be made where a file is.
    WriteTextFile(DataFolder() + "/Quenlow", "");
    Serve("2_10_3", {Document(R"({"offerGroupId": "hats"})"), "T1"});
    EXPECT_NO_THROW((void)Start()->GetGroupById("hats"));
}

TEST_F(CatalogueTest, ASlowConnectionGetsTheWholeStore) {
    Part<TimeLimits>().Factor = 0.01;
    const auto longerThanTheLimit = std::chrono::milliseconds(20);
    Serve("2_10_3", {.Body = Document(R"({"offerGroupId": "hats"})"), .BeforeEachPart = longerThanTheLimit});
    EXPECT_NO_THROW((void)Start()->GetGroupById("hats"));
}

TEST_F(CatalogueTest, FindsOffersByIdItemTagAndPrice) {
    Serve("2_10_3", {Document(R"(
        {"offerGroupId": "hats", "offers": [
            {"offerId": "A", "display": {"tags": ["x"]}, "product": {"content": {"itemsV2": [{"itemId": 7}]}},
                "previousOffer": {"offerId": "A0", "display": {"tags": ["y"]}}},
            {"offerId": "B", "display": {"tags": ["y"]},
                "product": {"content": {"itemsV2": [{"itemId": 7, "quantity": 3}, {"itemId": 8}]}}}]},
        {"offerGroupId": "gems", "offers": [
            {"offerId": "many", "product": {"content": {"hardCurrency": 500}}},
            {"offerId": "some", "product": {"content": {"hardCurrency": 100}}},
            {"offerId": "same", "product": {"content": {"hardCurrency": 100}}},
            {"offerId": "B", "offerRevision": 2, "product": {"content": {"itemsV2": [{"itemId": 7}]}}}]})"),
                        "T1"});
    const auto service = Start({"B", "nothing", "many", "some", "same", "A"});

    std::vector<std::string> shown;
    for (const auto& [card, offer] : service->GetAllOfferInformation())
        shown.push_back(offer->Id);
    EXPECT_THAT(shown, ElementsAre("A", "B", "many", "some", "same")) << "discounts first";
    EXPECT_EQ(service->GetOfferById("B")->Revision, 2);
    EXPECT_EQ(service->GetGroupById("hats").at(1)->Revision, 0);
    EXPECT_EQ(service->GetStoreOffersByStoreId("main-store").size(), 6u);
    EXPECT_THROW((void)service->GetOfferById("C"), KeyNotFoundError);
    EXPECT_EQ(IdOf(service->GetOfferByTag("y")), "A0") << "it was indexed before the others";
    EXPECT_EQ(IdOf(service->GetOfferByTag("X")), "");
    EXPECT_EQ(IdOf(service->GetOfferIdForItem(7)), "A");
    EXPECT_EQ(IdOf(service->GetOfferIdForItem(8)), "") << "the later offer of this id counts";
    EXPECT_EQ(service->GetGoodsResourceList("C").size(), 0u);
    EXPECT_EQ(service->GetGoodsResourceList("B").at(0).Name(), "item_7");

    const auto recommended = [&](Currency currency, int amount) {
        return service->GetRecommendedHardCurrencyPack(Money(currency, amount));
    };
    EXPECT_EQ(recommended(Currency::HardCurrency, 60), "some");
    EXPECT_EQ(recommended(Currency::HardCurrency, 101), "many");
    EXPECT_EQ(recommended(Currency::HardCurrency, 501), "");
    EXPECT_EQ(recommended(Currency::SoftCurrency, 1), "");
}

TEST_F(CatalogueTest, FindsTheOfferThatContainsAPass) {
    const auto makePass = [](int id, const char* tag) {
        const auto pass = Make<ItemSystem::ContentPass::ContentPassItem>();
        pass->_id = id;
        pass->ContentPassTag = Card("", tag, TagCategory::ContentPass)->Tag();
        return pass;
    };
    const auto pass = makePass(1, "founders");
    const auto other = makePass(2, "friends");
    other->_itemTags = {pass->ContentPassTag};
    const auto makeWalk = [](int id, TagSystem::TagArray tags) {
        const auto walk = Make<CustomWalk::CustomWalkItem>();
        walk->_id = id;
        walk->_itemTags = std::move(tags);
        return walk;
    };
    const auto walk = makeWalk(1, {pass->ContentPassTag});
    const auto walkOfOther = makeWalk(2, {other->ContentPassTag});
    const auto soldWalk =
        makeWalk(3, {pass->ContentPassTag, Card("", "pack", TagCategory::StorePack)->Tag()});
    ServiceLocator::Add(Make<ItemSystem::ItemService>(
        std::vector<ItemSystem::ItemList>{{pass, other, walk, walkOfOther, soldWalk}}));
    Serve("2_10_3", {Document(R"({"offers": [{"offerId": "bundle",
        "product": {"content": {"itemsV2": [{"itemId": 300001}]}}}]})"),
                        "T1"});
    Cards = {Card("pass", "founders", TagCategory::ContentPass)};
    const auto service = Start({"bundle"});
    EXPECT_EQ(IdOf(service->GetContentPassOfferByTag(*pass->ContentPassTag)), "bundle");
    const auto [card, offer] = service->GetCellForTag(*pass->ContentPassTag);
    EXPECT_EQ(card->OfferId(), "pass");
    EXPECT_FALSE(offer);

    ServiceLocator::Add(service);
    using Model = ItemSystem::AItemScreenModel;
    EXPECT_EQ(Model::GetOfferIdForItem(walk->Id()), "bundle");
    EXPECT_EQ(Model::GetOfferIdForItem(walkOfOther->Id()), "") << "The bundle has only a pass for that pass.";
    EXPECT_EQ(Model::GetOfferIdForItem(soldWalk->Id()), "") << "It would have to be bought itself.";
    Receive(pass->Id());
    EXPECT_EQ(Model::GetOfferIdForItem(walk->Id()), "");
    EXPECT_THROW(Make<DynamicStoreService>(
                     std::vector<DynamicStoreService::Cell>{Cards[0], Cards[0]}, Store::GeoLocation()),
        ArgumentError);
}

TEST_F(CatalogueTest, KnowsWhichOffersAreAvailable) {
    Serve("2_10_3", {Document(R"({"offers": [
        {"offerId": "garbled", "expiresAt": "tomorrow"},
        {"offerId": "ended", "expiresAt": "2023-01-01T00:00:00Z"},
        {"offerId": "dearer", "expiresAt": "2023-01-01T00:00:00Z", "previousOffer": {"offerId": "before"}},
        {"offerId": "hat", "display": {"tags": ["new"]},
            "product": {"content": {"itemsV2": [{"itemId": 7}, {"itemId": 8}]}}},
        {"offerId": "hidden", "display": {"tags": ["secret"]}}]})"),
                        "T1"});
    ServiceLocator::Add(Start({"garbled", "ended", "dearer", "hat"}));
    const std::pair<const char*, bool> offers[] = {
        {"", false}, {"ended", false}, {"dearer", true}, {"hat", true}, {"hidden", false}, {"none", false}};
    for (const auto& [id, isAvailable] : offers)
        EXPECT_EQ(StoreHelper::OfferIsAvailable(id), isAvailable) << id;
    const std::pair<const char*, bool> tags[] = {
        {"", false}, {"new", true}, {"secret", false}, {"none", false}};
    for (const auto& [tag, isAvailable] : tags)
        EXPECT_EQ(StoreHelper::OfferWithTagIsAvailable(tag), isAvailable) << tag;
    Receive(8);
    EXPECT_FALSE(StoreHelper::OfferIsAvailable("hat")) << "the player has a part of it";
}
