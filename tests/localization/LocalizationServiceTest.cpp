#include "localization/LocalizationService.h"
#include "engine/core/Clock.h"
#include "engine/device/KeyValueStore.h"
#include "localization/logging/LocalizationLogger.h"
#include "localization/remote/XMLUtils.h"
#include "localserver/ContentServer.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace QLCore::Localization;
using namespace Logging;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

std::string Table(const std::map<std::string, std::string>& texts) {
    std::string xml = "<resources>";
    for (const auto& [key, text] : texts)
        xml += "<string name=\"" + key + "\">" + text + "</string>";
    return xml + "</resources>";
}

void BuildConnection(LocalizationConnectionData&) {}

void BuildTables(SerializedLocalizationData&) {}

void BuildSettings(LocalizationSettings& settings) {
    settings._connectionData = AssetOf(BuildConnection);
    settings._embeddedLocalizationData = AssetOf(BuildTables);
}

// Records what the library reports.
class Notes final : public ILocalizationLogHandler {
public:
    void HandleLocalizationError(const LocalizationError& error) override {
        Errors.push_back(error.LocalizationErrorType);
    }

    void HandleLocalizationFailedRequest(
        RequestLocation, long, WebResult, const std::string& message) override {
        Messages.push_back(message);
    }

    void HandleRetriesUsed(RequestLocation, int count) override { Retries.push_back(count); }

    void HandleFallbackUsage() override {}

    void HandleCacheMiss() override { ++Misses; }

    void HandleCacheHit() override { ++Hits; }

    std::vector<LocalizationErrorType> Errors;
    std::vector<std::string> Messages;
    std::vector<int> Retries;
    int Hits = 0;
    int Misses = 0;
};

class LocalizationServiceTest : public EngineTest {
protected:
    LocalizationServiceTest() {
        LocalizationLogger::RegisterListener(_notes);
        SetTables({{"main", {{"en", Table({{"yes", "Yes"}, {"no", "No"}})}, {"pt", Table({{"yes", "Sim"}})}}},
            {"shop", {{"pt", Table({{"buy", "Comprar"}})}}}});
    }

    void SetTables(std::vector<IdentifiedLanguageXMLPair> tables) {
        auto& sources = AssetOf(BuildConnection).localizationSource;
        sources.clear();
        for (const IdentifiedLanguageXMLPair& table : tables)
            sources.push_back({table.Identifier, "http://127.0.0.1:1/"});
        AssetOf(BuildTables).SetRawLocalization(std::move(tables));
        _settings._skipRemote = true;
    }

    std::string Find(const std::string& key) {
        return _service->TryGetLocalizedStringWithSilentFail(key, "-");
    }

    LocalizationSettings& _settings = AssetOf(BuildSettings);
    const Ref<Notes> _notes = Make<Notes>();
    Ref<LocalizationService> _service = LocalizationService::Instance();
};

TEST_F(LocalizationServiceTest, ReadsTheEntriesOfATable) {
    const LocalizationMap map = LocalizationMap::FromRawData({"main",
        "<?xml version=\"1.0\"?><any><a name=\"b\">one <i>and <b>only</b></i> <![CDATA[<this>]]></a><a>no</a>"
        "<a name=\"\">no</a><a name=\"B\">2 &amp; 3</a><a name=\"b\">later</a></any>"});
    EXPECT_THAT(map.EntriesMap().Keys(), ElementsAre("b", "B"));
    EXPECT_THAT(map.EntriesMap().Values(), ElementsAre("later", "2 & 3"));
    EXPECT_EQ(LocalizationMap::FromRawData({"", "<a><b name=\"c\">one <i>and <b>only</b></i></b></a>"})["c"],
        "one and only");
    EXPECT_EQ(
        LocalizationMap::FromRawData({"", "<a><b name=\"c\"><i>one</i> <b>two</b></b></a>"})["c"], "one two");
    EXPECT_EQ(LocalizationMap::FromRawData({"", "<a> <b name=\"blank\"> </b> </a>"})["blank"], " ");
    EXPECT_TRUE(LocalizationMap::FromRawData({"", "<any/>"}).EntriesMap().IsEmpty());
    EXPECT_TRUE(LocalizationMap::FromRawData({"", std::nullopt}).EntriesMap().IsEmpty());
    for (const char* text : {"", "text", "<a><b></a>", "<a name=\"b\"", "<a>one & two</a>", "<a/>text",
             "<a/><a/>", "<a><b name=\"c\" name=\"d\"/></a>"})
        EXPECT_THROW(LocalizationMap::FromRawData({"", text}), FormatError) << text;
}

TEST_F(LocalizationServiceTest, LooksUpTextsWithTheirLineBreaks) {
    SetTables(
        {{"main", {{"en", Table({{"poem", "One\\nTwo"}})}}}, {"more", {{"en", Table({{"poem", "A\\nB"}})}}}});
    _service->TryInitializeLocalizationMap("en");
    EXPECT_EQ(_service->TryGetLocalizedString("poem", ""), "A\nB") << "the later source wins";
    EXPECT_EQ(_service->TryGetLocalizedStringWithSilentFail("Poem", "x\\ny"), "x\\ny");
    EXPECT_THAT(_notes->Errors, IsEmpty());
    EXPECT_EQ(_service->TryGetLocalizedString("Poem", "x\\ny"), "x\\ny");
    EXPECT_THAT(_notes->Errors, ElementsAre(LocalizationErrorType::LocalizationEntryNotFound));
    EXPECT_THAT(Logged(LogLevel::Exception),
        ElementsAre(HasSubstr("Localization key 'Poem' not found in the dictionary")));
}

TEST_F(LocalizationServiceTest, TheImportEndsAtASourceThatIsMissing) {
    AssetOf(BuildConnection).localizationSource = {{"main", ""}, {"news", ""}, {"shop", ""}};
    _service->TryInitializeLocalizationMap("pt");
    EXPECT_EQ(Find("yes"), "Sim");
    EXPECT_EQ(Find("buy"), "-");
    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre("Localization Service\nnews - pt"));
    EXPECT_THAT(_notes->Errors, ElementsAre(LocalizationErrorType::LanguageNotFoundInEmbeddedFile,
                                    LocalizationErrorType::LocalizationErrorNotInitialized));
    EXPECT_THAT(Logged(LogLevel::Exception)[0],
        HasSubstr("Language pt found no data in the embedded localization file"));
}

TEST_F(LocalizationServiceTest, ASourceMayLackALanguage) {
    _service->TryInitializeLocalizationMap("en");
    EXPECT_EQ(Find("no"), "No");
    EXPECT_EQ(Find("buy"), "-");
    EXPECT_THAT(_notes->Errors, IsEmpty());
    EXPECT_THAT(_service->GetSupportedLanguages(), ElementsAre("en", "pt"));
    _service->TryInitializeLocalizationMap("pt");
    EXPECT_EQ(Find("yes") + Find("no"), "SimNo") << "what only the earlier tables have stays";
    _settings._embeddedLocalizationData = nullptr;
    EXPECT_THAT(_service->GetSupportedLanguages(), IsEmpty());
}

TEST_F(LocalizationServiceTest, FiltersByText) {
    _service->TryInitializeLocalizationMap("pt");
    _service->TryInitializeLocalizationMap("en");
    EXPECT_THAT(_service->GetLocalizedIdsByFilter("o"), ElementsAre("buy", "no"));
    EXPECT_THAT(_service->GetLocalizedStringsByFilter("yes"), ElementsAre("Yes"));
    EXPECT_THAT(_service->GetLocalizedStringsByFilter("Yes"), IsEmpty());
    EXPECT_THAT(_service->GetLocalizedStringsByFilterByMap("", "main"), ElementsAre("No", "Yes"));
    EXPECT_THROW(_service->GetLocalizationMapById("news"), KeyNotFoundError);
}

TEST_F(LocalizationServiceTest, SeveralWaitersShareOneResolution) {
    _settings._skipRemote = false;
    int started = 0;
    const TaskSource<bool> end;
    Task<bool> inside;
    _service->LocalizationResolverOverride = [&] {
        ++started;
        inside = _service->WaitForCompletedLocalization();
        return end.Task();
    };
    const Task<bool> first = _service->WaitForCompletedLocalization();
    const Task<bool> second = _service->WaitForCompletedLocalization();
    _service->TryInitializeLocalizationMap("en");
    EXPECT_EQ(started, 1);
    EXPECT_FALSE(first.IsCompleted());
    end.TrySetResult(true);
    EXPECT_TRUE(first.Get() && second.Get() && inside.Get());
}

TEST_F(LocalizationServiceTest, TheServiceNeedsSettingsWithSources) {
    EXPECT_EQ(LocalizationService::Instance(), _service);
    _settings._connectionData = nullptr;
    try {
        Make<LocalizationService>(_settings);
        FAIL();
    } catch (const InvalidOperationError& failure) {
        EXPECT_STREQ(failure.what(), "No connection data assigned.");
    }
}

TEST(LocalizationSettings, AreNeededBeforeTheService) {
    const Runtime game;
    EXPECT_THROW(LocalizationService::Instance(), MissingReferenceError);
}

class Broken final : public ILocalizationLogHandler {
public:
    void HandleLocalizationError(const LocalizationError&) override { throw InvalidOperationError("Broken"); }

    void HandleLocalizationFailedRequest(RequestLocation, long, WebResult, const std::string&) override {}

    void HandleRetriesUsed(RequestLocation, int) override {}

    void HandleFallbackUsage() override {}

    void HandleCacheMiss() override {}

    void HandleCacheHit() override {}
};

TEST_F(LocalizationServiceTest, EveryHandlerGetsEveryReportEvenIfAnotherOneFails) {
    const Ref<Broken> broken = Make<Broken>();
    const Ref<Notes> later = Make<Notes>();
    LocalizationLogger::RegisterListener(broken);
    LocalizationLogger::RegisterListener(later);
    LocalizationLogger::RegisterListener(later);
    _service->TryGetLocalizedString("a", "");
    EXPECT_EQ(later->Errors.size(), 2);
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(HasSubstr("'a'"), HasSubstr("Broken")));
    LocalizationLogger::UnregisterListener(broken);
    LocalizationLogger::UnregisterListener(later);
    LocalizationLogger::UnregisterListener(broken);
    _service->TryGetLocalizedString("a", "");
    EXPECT_EQ(later->Errors.size(), 3);

    LocalizationLogger::LogFailedRequest(
        RequestLocation::DownloadRemote, 503, WebResult::ProtocolError, "Busy");
    LocalizationLogger::LogRetriesUsedByRequest(RequestLocation::CacheValidation, 2);
    EXPECT_THAT(Logged(LogLevel::Error),
        ElementsAre(
            "[Localization][Request - DownloadRemote] Failed with status code 503 and message: Busy"));
    EXPECT_THAT(Logged(LogLevel::Info),
        ElementsAre("[Localization][Request - CacheValidation] Finished after 2 retries."));
}

TEST_F(LocalizationServiceTest, ADownloadMustBeginAsXmlDoes) {
    for (const char* text : {"<a>", "\xEF\xBB\xBF<?xml version=\"1.0\"?>", "\n<!-- -->", ""})
        EXPECT_TRUE(Utils::XMLUtils::IsXMLValid(text)) << text;
    EXPECT_THAT(_notes->Errors, IsEmpty());
    for (const char* text : {"{}", "<!DOCTYPE html>", "< a>", "<", "<a", "<a b=\"c"})
        EXPECT_FALSE(Utils::XMLUtils::IsXMLValid(text)) << text;
    EXPECT_THAT(_notes->Errors, testing::Each(LocalizationErrorType::XmlDownloadedWasNotValid));
}

// A content server has newer tables, and the device keeps copies of them.
class RemoteLocalizationTest : public LocalizationServiceTest {
protected:
    RemoteLocalizationTest() {
        _settings._skipRemote = false;
        _settings._publicKey = _server->PublicKey();
        Connect(_server->Url());
        Publish("main", {{"yes", "Sim!"}});
        Publish("shop", {{"buy", "Comprar!"}});
    }

    void Connect(const std::string& url) {
        for (LocalizationSourceData& source : AssetOf(BuildConnection).localizationSource)
            source.url = url;
    }

    void Publish(const std::string& source, const std::map<std::string, std::string>& texts) {
        _server->Publish("production/" + source + "/pt.xml", Table(texts));
    }

    // Starts the service anew on the same device, and waits until it has its texts.
    void Start() {
        _service = Make<LocalizationService>(_settings);
        _service->TryInitializeLocalizationMap("pt");
        _began = Clock::Time();
        EXPECT_TRUE(Await(_service->WaitForCompletedLocalization(), 0.05));
    }

    double TimeTaken() const { return Clock::Time() - _began; }

    // The requests to the server since the last call.
    std::vector<std::string> Requests() {
        const std::vector<std::string> all = _server->Requests();
        return {all.begin() + static_cast<std::ptrdiff_t>(std::exchange(_seen, all.size())), all.end()};
    }

    static std::string CacheFile(const std::string& source) {
        return DataFolder() + "/Quenlow/Localization/" + source + "/pt";
    }

    std::unique_ptr<LocalServer::ContentServer> _server = std::make_unique<LocalServer::ContentServer>();

private:
    std::size_t _seen = 0;
    double _began = 0;
};

const std::string MainTable = "production/main/pt.xml";
const std::string ShopTable = "production/shop/pt.xml";

TEST_F(RemoteLocalizationTest, DownloadsNewTablesAndCachesThemEncrypted) {
    Start();
    EXPECT_EQ(Find("yes") + Find("buy"), "Sim!Comprar!");
    EXPECT_THAT(Requests(), ElementsAre("GET " + MainTable, "GET " + ShopTable));
    EXPECT_THAT(ReadTextFile(CacheFile("main")), Not(HasSubstr("Sim")));
    EXPECT_EQ(Part<KeyValueStore>().GetText("EncryptedCacheFlag-main-pt"), "encrypted");
    EXPECT_NE(Part<KeyValueStore>().GetText("com.quenlow.cache.localization.main.pt"), "");

    Publish("shop", {{"buy", "Compre já"}});
    Start();
    EXPECT_EQ(Find("yes") + Find("buy"), "Sim!Compre já");
    EXPECT_THAT(Requests(), ElementsAre("HEAD " + MainTable, "HEAD " + ShopTable, "GET " + ShopTable));
    EXPECT_EQ(_notes->Hits, 1);
    EXPECT_THAT(_notes->Errors, IsEmpty());
    EXPECT_EQ(Find("no"), "-") << "English is a fallback for failures only";
}

TEST_F(RemoteLocalizationTest, BuiltInTextsThatADownloadedTableLacksStay) {
    Publish("main", {{"no", "Não"}});
    Start();
    EXPECT_EQ(Find("yes") + Find("no"), "SimNão");
}

TEST_F(RemoteLocalizationTest, AnUnreadableCopyIsDownloadedAgain) {
    Start();
    WriteTextFile(CacheFile("main"), "nonsense");
    std::filesystem::remove(CacheFile("shop"));
    Requests();
    Start();
    EXPECT_EQ(Find("yes") + Find("buy"), "Sim!Comprar!");
    EXPECT_THAT(Requests(),
        ElementsAre("HEAD " + MainTable, "GET " + MainTable, "HEAD " + ShopTable, "GET " + ShopTable));
    EXPECT_THAT(_notes->Errors,
        ElementsAre(LocalizationErrorType::CouldNotReadCache, LocalizationErrorType::CouldNotReadCache));
    Start();
    EXPECT_EQ(_notes->Hits, 2);
}

TEST_F(RemoteLocalizationTest, ADownloadIsUsedEvenIfItCannotBeCached) {
    WriteTextFile(DataFolder() + "/Quenlow", "A file where the folder should be.");
    Start();
    EXPECT_EQ(Find("yes") + Find("buy"), "Sim!Comprar!");
    EXPECT_THAT(Requests(), ElementsAre("GET " + MainTable, "GET " + ShopTable));
    EXPECT_THAT(
        _notes->Errors, testing::Contains(LocalizationErrorType::CouldNotUpdateLocalizationCache).Times(2));
}

TEST_F(RemoteLocalizationTest, AnUnencryptedCopyIsDeleted) {
    Start();
    Part<KeyValueStore>().Delete("EncryptedCacheFlag-main-pt");
    Requests();
    _server->Publish(MainTable, "<broken>");
    Start();
    EXPECT_EQ(Requests()[0], "GET " + MainTable) << "without asking for its version";
    EXPECT_FALSE(std::filesystem::exists(CacheFile("main")));
}

TEST_F(RemoteLocalizationTest, ACopyIsReplacedInOneStep) {
    Start();
    const std::string before = ReadTextFile(CacheFile("main"));
    std::filesystem::create_hard_link(CacheFile("main"), DataFolder() + "/old");
    Publish("main", {{"yes", "Claro"}});
    Start();
    EXPECT_EQ(Find("yes"), "Claro");
    EXPECT_NE(ReadTextFile(CacheFile("main")), before);
    EXPECT_EQ(ReadTextFile(DataFolder() + "/old"), before);
}

TEST_F(RemoteLocalizationTest, WithoutAServerTheCachedCopiesAreUsed) {
    Start();
    Connect("http://127.0.0.1:1/");
    Start();
    EXPECT_EQ(Find("yes") + Find("buy"), "Sim!Comprar!");
    EXPECT_THAT(_notes->Retries, ElementsAre(1, 2, 3, 1, 2, 3));
    EXPECT_NEAR(TimeTaken(), 2 * (0.5 + 1 + 2), 1);
}

TEST_F(RemoteLocalizationTest, WithoutAServerAndCopiesEnglishFillsTheGaps) {
    Connect("http://127.0.0.1:1/");
    Start();
    EXPECT_EQ(Find("yes") + Find("no") + Find("buy"), "SimNoComprar");
    EXPECT_EQ(_notes->Retries.size(), 9);
    EXPECT_NEAR(TimeTaken(), 3 * (0.5 + 1 + 2) + 1 + 2 + 4, 1.5);
    EXPECT_THAT(Logged(LogLevel::Error), testing::Contains("Localization Service\nmain - pt").Times(3));
}

TEST_F(RemoteLocalizationTest, TextsThatArrivedBeforeAFailureAreUsed) {
    _server->Publish(ShopTable, "<resources><string name=\"buy\">Comprar!</resources>");
    Start();
    EXPECT_EQ(Find("yes") + Find("no") + Find("buy"), "Sim!NoComprar");
    EXPECT_FALSE(std::filesystem::exists(CacheFile("shop"))) << "only what can be read is kept";
    EXPECT_THAT(Requests(), testing::Contains("GET " + MainTable).Times(1));
    EXPECT_NEAR(TimeTaken(), 1 + 2 + 4, 1);
}

TEST_F(RemoteLocalizationTest, TextsWithAWrongSignatureAreIgnored) {
    _settings._publicKey = LocalServer::ContentServer().PublicKey();
    AssetOf(BuildConnection).localizationSource.resize(1);
    Start();
    EXPECT_EQ(Find("yes"), "Sim");
    EXPECT_THAT(Requests(), testing::SizeIs(9));
    EXPECT_THAT(_notes->Retries, IsEmpty()) << "tried again at once";
}

}
