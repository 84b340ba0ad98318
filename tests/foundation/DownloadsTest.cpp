#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "foundation/downloads/BasicDownloaderAPI.h"
#include "foundation/downloads/JsonDownloaderAPI.h"
#include "foundation/downloads/Texture2DExtensions.h"
#include "foundation/downloads/TextureDownloaderAPI.h"
#include "foundation/downloads/WebRequestExtensions.h"
#include "foundation/downloads/WebRequestValidator.h"
#include "foundation/downloads/WebSafeRequest.h"
#include "foundation/security/HashGenerator.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"
#include "support/Publisher.h"

namespace {

using namespace Quenlow::Zimbary::Gameplay::Utils;
using namespace Quenlow::Zimbary::Gameplay::Utils::DownloadAPI;
using Engine::Make;
using Engine::WebRequest;
using Quenlow::Security::Scripts::Hash::HashAlgorithm;
using Quenlow::Security::Scripts::Hash::HashGenerator;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using Utils::HttpSafeRequest::WebSafeRequest;
using Security = WebRequestExtensions::Security;

// A server with files that a publisher has signed, and with files that are wrong in various ways.
class DownloadsTest : public EngineTest {
protected:
    static void SetUpTestSuite() {
        TheOwner = std::make_unique<Publisher>();
        TheStranger = std::make_unique<Publisher>();
    }

    static void TearDownTestSuite() {
        TheOwner.reset();
        TheStranger.reset();
    }

    DownloadsTest() {
        Engine::Log::SetPrinted(false);
        const std::string checksum = ChecksumOf(Body);
        std::string upperCase = checksum;
        std::ranges::transform(upperCase, upperCase.begin(), [](char c) { return std::toupper(c); });
        Serve("/good", Body, checksum, TheOwner->Sign(Body));
        Serve("/upper", Body, upperCase, TheOwner->Sign(Body));
        Serve("/tampered", "{\"price\":0}", checksum, TheOwner->Sign(Body));
        Serve("/stranger", Body, checksum, TheStranger->Sign(Body));
        Serve("/garbled", Body, checksum, "*");
        Serve("/unsigned", Body, checksum, std::nullopt);
        Serve("/plain", Body, std::nullopt, std::nullopt);
        Serve("/empty", "", std::nullopt, std::nullopt);
        Server.On("GET", "/error", [](const auto&, httplib::Response& response) {
            response.status = 500;
            response.set_content("Sorry", "text/plain");
        });
        Server.On(
            "GET", "/unchanged", [](const auto&, httplib::Response& response) { response.status = 304; });
    }

    static std::string ChecksumOf(std::string_view body) {
        return HashGenerator::GetHash(HashAlgorithm::Sha256, body);
    }

    void Serve(const std::string& path, const std::string& body, const std::optional<std::string>& checksum,
        const std::optional<std::string>& signature) {
        Server.On("GET", path, [=](const auto&, httplib::Response& response) {
            response.set_content(body, "application/octet-stream");
            if (checksum)
                response.set_header(std::string(WebRequestValidator::CHECKSUM_HEADER_NAME), *checksum);
            if (signature)
                response.set_header(std::string(WebRequestValidator::SIGNATURE_HEADER_NAME), *signature);
        });
    }

    Engine::Ref<WebRequest> Fetch(const std::string& url) {
        const auto request = Make<WebRequest>("GET", url);
        Await(request->Send());
        return request;
    }

    // The message with which a download fails, or an empty one.
    std::string FailureOf(const std::string& url, bool isValidated = true) {
        const auto download = JsonDownloaderAPI::GetJsonFromUrl(url, isValidated, TheOwner->PublicKey());
        TurnUntil([&] { return download.IsCompleted(); });
        return download.HasFailed() ? Engine::MessageOf(download.Failure()) : "";
    }

    static inline std::unique_ptr<Publisher> TheOwner;
    static inline std::unique_ptr<Publisher> TheStranger;
    static inline const std::string Body = "{\"price\":100}";
    HttpServer Server;
    // Promises more than it sends.
    RawServer CutOff{"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\n{\"price\""};
};

TEST_F(DownloadsTest, AReplyIsValidatedByItsChecksumAndThenItsSignature) {
    const std::string key = TheOwner->PublicKey();
    for (const auto& [path, verdict] : std::vector<std::pair<std::string, Security>>{
             {"/good", Security::Ok},
             {"/upper", Security::Ok},
             {"/tampered", Security::ChecksumDoesNotMatch},
             {"/plain", Security::ChecksumDoesNotMatch},
             {"/stranger", Security::InvalidSignature},
             {"/empty", Security::Ok},
             {"/unchanged", Security::Ok},
         })
        EXPECT_EQ(WebRequestExtensions::ValidateResponse(*Fetch(Server.Url(path)), key), verdict) << path;
    for (const char* path : {"/garbled", "/unsigned"})
        EXPECT_THROW(
            (void)WebRequestExtensions::ValidateResponse(*Fetch(Server.Url(path)), key), Engine::FormatError);

    EXPECT_EQ(WebRequestExtensions::ToErrorMessage(Security::Ok), std::nullopt);
    EXPECT_EQ(WebRequestExtensions::ToErrorMessage(Security::ChecksumDoesNotMatch),
        "Security Error: Checksum failed");
    EXPECT_EQ(WebRequestExtensions::ToErrorMessage(Security::InvalidSignature),
        "Security Error: Signature verification failed");
    EXPECT_THROW((void)WebRequestExtensions::ToErrorMessage(Security(3)), Engine::ArgumentOutOfRangeError);
}

TEST_F(DownloadsTest, ASafeRequestRecordsWhatWentWrong) {
    const auto outcome = [&](const std::string& url, bool doSafetyCheck) {
        const auto safe =
            Make<WebSafeRequest>(Make<WebRequest>("GET", url), TheOwner->PublicKey(), doSafetyCheck);
        Await(safe->SendRequestAsync());
        const std::string kind = std::string(safe->IsReceivingDataError() ? "receiving" : "") +
                                 (safe->IsChecksumError() ? "checksum" : "") +
                                 (safe->IsSignatureError() ? "signature" : "");
        EXPECT_EQ(kind.empty(), safe->ErrorMessage().empty());
        return kind;
    };
    EXPECT_EQ(outcome(Server.Url("/good"), true), "");
    EXPECT_EQ(outcome(Server.Url("/plain"), false), "");
    EXPECT_THAT(Logged(Engine::LogLevel::Warning), ElementsAre());

    EXPECT_EQ(outcome(Server.Url("/plain"), true), "checksum");
    EXPECT_EQ(outcome(Server.Url("/stranger"), true), "signature");
    EXPECT_EQ(outcome(Server.Url("/unsigned"), true), "signature");
    EXPECT_EQ(outcome(Server.Url("/error"), false), "receiving");
    EXPECT_THAT(Logged(Engine::LogLevel::Warning),
        ElementsAre("WebSafeRequest - Security Error: Checksum failed \n" + Server.Url("/plain") + "\n",
            "WebSafeRequest - Security Error: Signature verification failed  \n" + Server.Url("/stranger") +
                "\n",
            "WebSafeRequest - Security Error: Signature verification failed  \n" + Server.Url("/unsigned") +
                "\n",
            StartsWith("WebSafeRequest - Error while Receiving: HTTP/1.1 500")));
    EXPECT_EQ(outcome(Server.Url("/empty"), false), "receiving");
    EXPECT_EQ(outcome(CutOff.Url(), false), "receiving");
}

TEST_F(DownloadsTest, ASafeRequestThatCannotBeSentIsNoSuccess) {
    const auto request = Fetch(Server.Url("/good"));
    const auto safe = Make<WebSafeRequest>(request, "", false);
    Await(safe->SendRequestAsync());
    EXPECT_TRUE(safe->IsReceivingDataError());
}

TEST_F(DownloadsTest, OnlyUnchangedPublishedFilesAreDownloaded) {
    EXPECT_EQ(
        Await(JsonDownloaderAPI::GetJsonFromUrl(Server.Url("/good"), true, TheOwner->PublicKey())), Body);
    EXPECT_EQ(Await(JsonDownloaderAPI::GetJsonFromUrl(Server.Url("/plain"), true, "")), Body);
    EXPECT_EQ(
        Await(JsonDownloaderAPI::GetJsonFromUrl(Server.Url("/plain"), false, TheOwner->PublicKey())), Body);

    const auto subject = [](const std::string& url) { return "The URL (" + url + ")"; };
    for (const char* path : {"/tampered", "/plain"})
        EXPECT_EQ(FailureOf(Server.Url(path)), subject(Server.Url(path)) + " has an invalid Checksum.");
    EXPECT_EQ(
        FailureOf(Server.Url("/stranger")), subject(Server.Url("/stranger")) + " has an invalid signature.");
    EXPECT_NE(FailureOf(Server.Url("/unsigned")), "");
    EXPECT_NE(FailureOf(Server.Url("/garbled")), "");
    for (const std::string& url : {Server.Url("/error"), Server.Url("/empty"), Server.Url("/unchanged"),
             CutOff.Url(), std::string("no URL")})
        EXPECT_THAT(FailureOf(url, false), StartsWith(subject(url) + " has not returned any data. "));
}

TEST_F(DownloadsTest, AThumbnailIsDownloadedOnceForEachVersion) {
    const Engine::Bytes picture = Engine::Image(4, 3, Engine::Color32(1, 2, 3)).EncodePng();
    Server.Serve("/thumb.png", std::string(Engine::TextOf(picture)), "image/png");
    const auto get = [&](const std::string& version) {
        const auto cache = Make<SafeTextureCacheHandler>("thumb.png", version);
        const auto texture =
            Await(TextureDownloaderAPI::GetTexture(Server.Url("/thumb.png"), cache, false, ""));
        TurnUntil([&] { return cache->IsFileCached(); });
        return texture;
    };
    const auto downloaded = get("v1");
    EXPECT_EQ(downloaded->Name(), "DownloadedTexture:" + Server.Url("/thumb.png"));
    EXPECT_EQ(downloaded->Size(), Engine::Vector2(4, 3));
    EXPECT_EQ(get("v1")->Pixels(), downloaded->Pixels());
    EXPECT_EQ(Server.Requests().size(), 1u);
    get("v2");
    EXPECT_EQ(Server.Requests().size(), 2u);
}

TEST_F(DownloadsTest, AFileThatIsNoPictureIsNotCached) {
    const std::string url = Server.Url("/plain");
    const auto cache = Make<SafeTextureCacheHandler>("plain.png", "v1");
    EXPECT_GT(Await(TextureDownloaderAPI::GetTexture(url, cache, false, ""))->Width(), 0);
    Turn(0, 3);
    EXPECT_FALSE(cache->IsFileCached());
    EXPECT_THAT(Logged(Engine::LogLevel::Warning), ElementsAre(HasSubstr(url)));

    Server.Serve("/plain", std::string(Engine::TextOf(Engine::Image(5, 5).EncodePng())));
    EXPECT_EQ(Await(TextureDownloaderAPI::GetTexture(url, cache, false, ""))->Width(), 5);
}

class TestCache final : public Cache::ASafeCache {
public:
    TestCache(const std::string& fileName, bool shouldEncrypt)
        : ASafeCache(fileName, "/cache/", "test.")
        , _shouldEncrypt(shouldEncrypt) {}

private:
    bool ShouldEncrypt() const override { return _shouldEncrypt; }

    std::string SafeCachingKey() const override { return "a2V5"; }

    const bool _shouldEncrypt;
};

class TestCacheFetcher final : public Cache::ASafeCacheFetcher {
public:
    bool EncryptsFiles = false;

    std::string File(const std::string& name) const {
        return Engine::DataFolder() + StoragePathPrefix() + name;
    }

private:
    std::string StoragePathPrefix() const override { return "/cache/"; }

    Engine::Ref<Cache::ASafeCache> CreateASafeCache(const std::string& fileName) const override {
        return Engine::Make<TestCache>(fileName, EncryptsFiles);
    }
};

class SafeCacheTest : public EngineTest {
protected:
    std::string Stored(const std::string& name) {
        return std::string(Engine::TextOf(Fetcher->FetchCache(name)));
    }

    void Store(
        const std::string& name, std::string_view content, const std::optional<std::string>& hash = "h1") {
        Fetcher->UpdateCache(name, Engine::BytesOf(content), hash);
    }

    const Engine::Ref<TestCacheFetcher> Fetcher = Make<TestCacheFetcher>();
};

TEST_F(SafeCacheTest, ServesAFileAsLongAsTheServerAnnouncesIt) {
    EXPECT_EQ(Fetcher->TryGetValidCacheHash("a.b.c"), std::nullopt);
    Store("a.b.c", "content", std::nullopt);
    EXPECT_EQ(Stored("a.b.c"), "");
    Store("a.b.c", "content");
    EXPECT_EQ(Stored("a.b.c"), "content");
    EXPECT_EQ(Fetcher->TryGetValidCacheHash("a.b.c"), "h1");
    EXPECT_TRUE(Fetcher->IsFileUpToDate("a.b.c", "h1"));
    for (const std::optional<std::string>& hash :
        {std::optional<std::string>("H1"), std::optional<std::string>(""), {}})
        EXPECT_FALSE(Fetcher->IsFileUpToDate("a.b.c", hash));

    // Other fetchers use the same files and entries, which have these names.
    EXPECT_TRUE(Make<TestCacheFetcher>()->IsFileUpToDate("a.b.c", "h1"));
    EXPECT_EQ(Engine::ReadTextFile(Fetcher->File("a.b.c")), "content");
    EXPECT_EQ(Engine::ReadFile(Fetcher->File("hasha")).size(), 32u);
    EXPECT_EQ(Engine::Part<Engine::KeyValueStore>().GetText("test.a.b.c"), "h1");

    TestCache("a.b.c", false).Evict();
    EXPECT_EQ(Fetcher->TryGetValidCacheHash("a.b.c"), std::nullopt);
    EXPECT_EQ(Stored("a.b.c"), "content");
}

TEST_F(SafeCacheTest, DoesNotServeFilesThatWereChangedOrRemoved) {
    Store("file", "content");
    Engine::WriteTextFile(Fetcher->File("file"), "Content");
    EXPECT_FALSE(Fetcher->IsFileUpToDate("file", "h1"));
    EXPECT_EQ(Stored("file"), "");

    Store("file", "");
    EXPECT_EQ(Fetcher->TryGetValidCacheHash("file"), std::nullopt);

    Store("file", "content");
    Fetcher->CleanCache();
    EXPECT_EQ(Stored("file"), "");
    EXPECT_EQ(Fetcher->TryGetValidCacheHash("file"), std::nullopt);
    EXPECT_EQ(TestCache("file", false).LocalHash(), "h1");
    Store("file", "again");
    EXPECT_EQ(Stored("file"), "again");

    // Files that differ only in their extension share a signature file.
    Store("card.png", "one");
    Store("card.jpg", "two");
    EXPECT_EQ(Stored("card.png"), "");
    EXPECT_EQ(Stored("card.jpg"), "two");
}

TEST_F(SafeCacheTest, KeepsTheEarlierVersionWhenTheNewOneCannotBeStored) {
    Engine::Log::SetPrinted(false);
    Store("file", "old", "h1");
    std::filesystem::create_directory(Fetcher->File("hashfile.new"));
    Store("file", "new", "h2");
    EXPECT_EQ(Logged(Engine::LogLevel::Exception).size(), 1u);
    EXPECT_EQ(Stored("file"), "old");
    EXPECT_EQ(Fetcher->TryGetValidCacheHash("file"), "h1");
}

TEST_F(SafeCacheTest, WhatCannotBeReadIsMissing) {
    Engine::Log::SetPrinted(false);
    Store("file", "old", "h1");
    std::filesystem::remove(Fetcher->File("file"));
    std::filesystem::create_directory(Fetcher->File("file"));
    EXPECT_EQ(Fetcher->TryGetValidCacheHash("file"), std::nullopt);
    Fetcher->CleanCache();
    Store("file", "new", "h2");
    EXPECT_EQ(Stored("file"), "new");
}

TEST_F(SafeCacheTest, NoNameLeadsOutOfTheFolder) {
    EXPECT_THROW(Store("../../outside", "content"), Engine::ArgumentError);
}

TEST_F(SafeCacheTest, EncryptsFilesOnRequest) {
    Fetcher->EncryptsFiles = true;
    Store("file", "a text to hide");
    EXPECT_EQ(Stored("file"), "a text to hide");
    EXPECT_THAT(Engine::ReadTextFile(Fetcher->File("file")), testing::Not(HasSubstr("text")));
}

using TexturesTest = EngineTest;

TEST_F(TexturesTest, CanBeDownsampledAndMadeIntoSprites) {
    const auto large = Make<Engine::Texture>(Engine::Image(101, 51));
    const auto small = Texture2DExtensions::DownSample(large, 2);
    EXPECT_EQ(small->Size(), Engine::Vector2(50, 25));
    EXPECT_EQ(small->Name(), "DownSampledTexture");
    Turn();
    EXPECT_TRUE(large->IsDestroyed());

    const auto sprite = ImageUtils::Sprite(small);
    EXPECT_EQ(sprite->Name(), "generated_sprite");
    EXPECT_EQ(sprite->Rectangle(), (Engine::Rect{0, 0, 50, 25}));
    EXPECT_FALSE(ImageUtils::Sprite(nullptr));
    EXPECT_THROW((void)Texture2DExtensions::ToSprite(nullptr), Engine::ArgumentNullError);
}

}
