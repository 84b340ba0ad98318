#include "localserver/Accounts.h"
#include "localserver/ClientConnection.h"
#include "localserver/GameServer.h"
#include "localserver/Nicknames.h"
#include "localserver/PrivateFile.h"
#include "localserver/Profiles.h"
#include "localserver/Shop.h"
#include "localserver/WebPages.h"
#include "support/TemporaryFolder.h"
#include "support/TimeZone.h"

#include <httplib.h>
#include <nlohmann/json.hpp>
#include <sanitizer/allocator_interface.h>

namespace {

using namespace LocalServer;

TEST(LocalServersTest, ProfilesSurviveARestart) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "profiles.json";
    {
        Profiles profiles(file);
        Profile& ann = profiles.Of("ann");
        ann.Public.emplace().set_nickname("Änn#001");
        ann.Public->mutable_dna()->set_bodytype(0.5f);
        ann.Public->add_equippeditems(100'001);
        ann.Items = {{7, 2}};
        ann.Coins = 30;
        ann.HasAgreedToTerms = true;
        ann.Friends = {{"bob", Protocol::SENT_REQUEST}};
        ann.Houses = {{"", {"plot-1", 500'001, 7, 700'001, true}}, {"server-of-bob", {"plot-2", 500'002}}};
        ann.HuntRecords = {{"", 170}};
        profiles.Of("new").HuntRecords = {{"", 90}};
        profiles.Save();
        profiles.Of("ann").Coins = 40;
    }
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);

    Profiles profiles(file);
    const Profile& ann = profiles.Of("ann");
    ASSERT_TRUE(ann.Public);
    EXPECT_EQ(profiles.FindByName("Änn#001"), "ann");
    EXPECT_EQ(ann.Public->dna().bodytype(), 0.5f);
    EXPECT_EQ(ann.Public->equippeditems(0), 100'001);
    EXPECT_EQ(ann.Items, (std::map<int, int>{{7, 2}}));
    EXPECT_EQ(ann.Coins, 40);
    EXPECT_TRUE(ann.HasAgreedToTerms);
    EXPECT_EQ(ann.Friends.at("bob"), Protocol::SENT_REQUEST);
    ASSERT_EQ(ann.Houses.size(), 2u);
    const House& house = ann.Houses.at("");
    EXPECT_EQ(std::tie(house.Plot, house.Item, house.Color), std::tuple("plot-1", 500'001, 7));
    EXPECT_TRUE(house.Audio == 700'001 && house.IsLocked);
    EXPECT_EQ(ann.Houses.at("server-of-bob").Audio, std::nullopt);
    EXPECT_FALSE(profiles.Of("new").Public);
    EXPECT_EQ(profiles.FindChampion(""), "ann");
    EXPECT_EQ(profiles.FindChampion("server-of-bob"), "");
}

TEST(LocalServersTest, DamagedAccountsAndProfilesBeginAnewAndAreKept) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "file.json";
    const auto contentOf = [&](const char* ending) {
        std::ifstream stream(file.string() + ending);
        return std::string(std::istreambuf_iterator(stream), {});
    };
    const auto damage = [&](const char* content) { std::ofstream(file) << content; };
    const auto add = [&] { Accounts(file).SignUp("ann@example.com", "secret"); };

    damage("");
    add();
    // The first half of a file, and what is no file of accounts.
    damage(contentOf("").substr(0, 90).c_str());
    add();
    damage(R"({"identities": {"ann": 1}, "tokens": {}})");
    add();
    EXPECT_THROW(add(), Refusal) << "the address is registered";
    EXPECT_EQ(contentOf(".damaged").size(), 90u) << "An empty file needs no place.";
    EXPECT_EQ(contentOf(".damaged2"), R"({"identities": {"ann": 1}, "tokens": {}})");

    for (const char* const content : {"", R"({"ann": {"role": 1)", R"({"ann": {"role": "x"}})", "[3]"}) {
        damage(content);
        Profiles(file).Of("ann").Coins = 7;
        EXPECT_EQ(Profiles(file).Of("ann").Coins, 7) << content;
    }
}

TEST(LocalServersTest, AProfileOfANewerVersionKeepsWhatThisVersionKnows) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "profiles.json";
    std::ofstream(file)
        << R"({"ann": {"role": 1, "roleNickname": "", "items": [], "gems": 5, "coins": 0, "later": 1,
        "hasAgreed": true, "friends": {}, "public": {"aura": 3, "nickname": "Ann#001"}}})";
    EXPECT_EQ(Profiles(file).Of("ann").Public->nickname(), "Ann#001");
}

TEST(LocalServersTest, AFileThatCannotBeReplacedLeavesNothingBehind) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "profiles.json";
    // A folder in the file's place can't be replaced.
    std::filesystem::create_directory(file);
    EXPECT_THROW(WritePrivateFile(file, "content"), std::runtime_error);
    std::filesystem::remove(file);
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path()));
}

TEST(LocalServersTest, UnsuitableNamesAreRefused) {
    const std::pair<const char*, const char*> names[] = {{"Ann", ""}, {"Zoë Ó", ""},
        {"Zoé Müller-Lüdenheid", ""}, {"öé", "TOO_SHORT"}, {"a  ", "TOO_SHORT"},
        {"Annabel of the Seven Hills", "TOO_LONG"}, {"Ann#001", "INVALID_CHARACTERS"},
        {"Ann\n", "INVALID_CHARACTERS"}, {"BigIDIOT", "PROFANE"}, {"Aptal Ali", "PROFANE"}};
    for (const auto& [name, refusal] : names)
        EXPECT_EQ(RefusalOfNickname(name), refusal) << name;
}

TEST(LocalServersTest, PagesAreInTheLanguageOfTheBrowser) {
    const WebPages pages;
    httplib::Client browser(pages.Url());
    for (const auto& [languages, title] : {std::pair("pt-BR,pt;q=0.9,en;q=0.8", "<h1>Ajuda</h1>"),
             {"en-US,pt;q=0.5", "<h1>Help</h1>"}, {"es", "<h1>Ayuda</h1>"}, {"tr-TR", "<h1>Yardım</h1>"},
             {"id-ID,id", "<h1>Bantuan</h1>"}, {"de", "<h1>Help</h1>"}}) {
        const auto answer = browser.Get("/support", {{"Accept-Language", languages}});
        ASSERT_TRUE(answer);
        EXPECT_NE(answer->body.find(title), std::string::npos) << languages;
    }
}

TEST(LocalServersTest, EachDayAnotherItemIsHalfPriceUntilMidnight) {
    using namespace std::chrono;
    const TimeZone saoPaulo("BRT3");
    local_seconds now = local_days(2024y / 3 / 7) + 23h;
    const Shop shop([&] { return now; });
    std::set<std::string> reduced;
    for (int day = 0; day < 10; ++day, now += days(1)) {
        const nlohmann::json catalogue = nlohmann::json::parse(shop.Catalogue());
        for (const auto& group : catalogue.at("offerGroups")) {
            for (const auto& offer : group.at("offers")) {
                const std::string id = offer.at("offerId");
                const int revision = offer.at("offerRevision");
                const std::optional<Offer> sold = shop.Find(id, revision);
                ASSERT_TRUE(sold) << id;
                EXPECT_EQ(sold->Price, offer.at("price").at("hardCurrency")) << id;
                if (!offer.contains("previousOffer"))
                    continue;
                reduced.insert(id);
                if (day == 0)
                    EXPECT_EQ(offer.at("expiresAt"), "2024-03-08T00:00:00Z");
                const auto& before = offer.at("previousOffer");
                now += 1h;
                EXPECT_FALSE(shop.Find(id, revision)) << id << " after midnight";
                const auto regular =
                    shop.Find(before.at("offerId").get<std::string>(), before.at("offerRevision"));
                ASSERT_TRUE(regular);
                EXPECT_EQ(regular->Price, 2 * sold->Price);
                now -= 1h;
            }
        }
    }
    EXPECT_GT(reduced.size(), 2u);
    EXPECT_FALSE(shop.Find("nothing", 1));
    EXPECT_FALSE(shop.Find("crown", 0));
}

TEST(LocalServersTest, TheGameServersClockAdvancesWithItsTicks) {
    using namespace std::chrono_literals;
    GameServer server;
    std::string events;
    server.After(2min, [&] { events += "late "; });
    server.After(10s, [&] {
        events += "soon ";
        server.After(1min, [&] { events += "then "; });
    });
    server.OnTick([&] { events += "tick "; });
    server.Tick(9999ms);
    server.Tick(1ms);
    EXPECT_EQ(events, "tick soon tick ");
    server.Tick(5min);
    EXPECT_EQ(events, "tick soon tick then late tick ");
    EXPECT_EQ(server.Now(), 5min + 10s);
}

TEST(LocalServersTest, TheGameServerFreesTheMemoryOfClientsThatHaveLeft) {
    GameServer server;
    std::optional<ClientConnection> client(std::in_place, server.TcpPort(), server.UdpPort());
    while (client->Id() == 0 && client->IsOpen())
        client->Receive();
    ASSERT_EQ(client->Id(), 1);

    constexpr std::size_t UnreadBytes = 32 << 20;
    User& user = server.UserOf(1);
    const std::size_t before = __sanitizer_get_current_allocated_bytes();
    // More than the system buffers for a client that doesn't read.
    user.SendBytes(std::string(UnreadBytes, 'x'));
    client.reset();
    while (user.IsConnected())
        std::this_thread::yield();
    EXPECT_LT(__sanitizer_get_current_allocated_bytes(), before + UnreadBytes / 32);
}

}
