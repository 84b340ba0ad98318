#include "engine/device/DeviceInfo.h"
#include "engine/device/Links.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "localserver/ContentServer.h"
#include "social/news/InfluencerNewsService.h"
#include "social/news/JsonFetcherUtils.h"
#include "social/news/NewsOutdoorView.h"
#include "support/UiTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::News;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

class NewsTest : public UiTest {
protected:
    NewsTest() {
        Log::SetPrinted(false);
        Part<NewsSettings>().Address = Server.Url() + "news/news.json";
        Server.Publish("news/a.png", std::string(TextOf(Image(8, 4).EncodePng())));
    }

    // News in one language, with a card for each title.
    std::string Cards(const std::string& language, const std::vector<std::string>& titles) const {
        ContentData content{language, {}};
        for (const std::string& title : titles)
            content.cards.push_back({Server.Url() + "news/a.png", "https://example.org/" + title, title, ""});
        return ToJson(NewsData{{content}, 1});
    }

    // Makes and registers the news service, which starts to load the news.
    Ref<InfluencerNewsService> Begin() {
        const auto service = Make<InfluencerNewsService>();
        ServiceLocator::Add(service);
        return service;
    }

    InfluencerNewsOutdoorView& AddBoard() {
        SceneNode& node = Part<Scenes>().Active().Add("Board");
        node.SetActive(false);
        auto& view = node.Add<InfluencerNewsOutdoorView>();
        view._titleTextList = {AddRectangle(node, "Title").Node().Add<UiText>()};
        view._panelSpriteRendererList = {node.AddChild("Picture").Add<SpriteRenderer>()};
        view._3dModelRenderers = {view._panelSpriteRendererList.front()};
        view._urlLauncher = node.Add<OpenNewsClickableEntity>();
        view.ChangeVisibility(false);
        node.SetActive(true);
        return view;
    }

    static bool IsShown(const NewsOutdoorView& board) { return board._3dModelRenderers.front()->IsEnabled(); }

    static const std::string& TitleOn(const NewsOutdoorView& board) {
        return board._titleTextList.front()->Text();
    }

    LocalServer::ContentServer Server;
};

TEST_F(NewsTest, AnUnchangedFileIsNotDownloadedAgain) {
    Server.Publish("news/news.json", Cards("en", {"one"}));
    for (int run = 0; run < 2; ++run) {
        const auto service = Make<InfluencerNewsService>();
        Await(service->NewsFetchedCompletionSource().Task());
        EXPECT_EQ(service->CurrentNewsData()->contents.front().cards.front().title, "one");
    }
    EXPECT_THAT(
        Server.Requests(), ElementsAre("HEAD news/news.json", "GET news/news.json", "HEAD news/news.json"));

    Server.Publish("news/news.json", Cards("en", {"two"}));
    const auto service = Make<InfluencerNewsService>();
    Await(service->NewsFetchedCompletionSource().Task());
    EXPECT_EQ(service->CurrentNewsData()->contents.front().cards.front().title, "two");
}

TEST_F(NewsTest, MissingNewsAreRequestedAgainUntilTheyAreThere) {
    const auto service = Make<InfluencerNewsService>();
    TurnUntil([&] { return Server.Requests().size() == 2; });
    Server.Publish("news/news.json", Cards("en", {"late"}));
    Await(service->NewsFetchedCompletionSource().Task(), 0.5);
    EXPECT_GE(Clock::Time(), 5);
    EXPECT_THAT(Logged(LogLevel::Error), Contains("Request failed"));
}

TEST_F(NewsTest, TheDeviceLanguageChoosesTheCards) {
    struct Case {
        const char* Device;
        std::vector<std::string> Published;
        std::string Shown;
    };

    for (const Case& given : {Case{"pt", {"en", "pt"}, "pt"}, {"id", {"en", "in"}, "in"},
             {"de", {"pt", "en"}, "en"}, {"es", {"en", "pt"}, "en"}, {"de", {"pt"}, ""}}) {
        Part<DeviceInfo>().SetSystemLanguage(given.Device);
        NewsData news;
        for (const std::string& language : given.Published)
            news.contents.push_back({language, std::vector<CardData>(7, {"", "", language, ""})});
        const auto cards = InfluencerNewsOutdoorModel::LoadCardData(news, 4);
        EXPECT_EQ(cards.size(), given.Shown.empty() ? 0 : 4) << given.Device;
        if (!cards.empty())
            EXPECT_EQ(cards.front().title, given.Shown) << given.Device;
    }
}

TEST_F(NewsTest, OnlySecurePagesAreOpened) {
    std::vector<std::string> opened;
    Part<Links>().SetBrowser([&](const std::string& address) { opened.push_back(address); });
    const auto controller = Make<InfluencerNewsOutdoorController>();
    for (const char* url : {"https://example.org", "HTTPS://example.org/2", "http://example.org",
             "store:Pack", "", "0:file:///etc/passwd", "5:what"})
        controller->ProcessAction({"", url, "", ""});
    EXPECT_THAT(opened, ElementsAre("https://example.org", "HTTPS://example.org/2"));
    EXPECT_THAT(Logged(LogLevel::Error),
        Contains("[InfluencerNewsOutdoorController:ProcessAction()] -> News Card has a bad url 5:what"));
}

TEST_F(NewsTest, BoardsShareOneLoadAndShowTheCardsInTurn) {
    Server.Publish("news/news.json", Cards("en", {"one", "two"}));
    Begin();
    const NewsOutdoorView& first = AddBoard();
    const NewsOutdoorView& second = AddBoard();
    EXPECT_FALSE(IsShown(first));
    TurnUntil([&] { return IsShown(first) && IsShown(second); });
    EXPECT_EQ(TitleOn(first), "one");
    EXPECT_EQ(TitleOn(second), "one");
    EXPECT_EQ(first._panelSpriteRendererList.front()->Sprite()->Texture()->Width(), 4);
    EXPECT_EQ(std::ranges::count(Server.Requests(), "GET news/news.json"), 1);
    for (const char* title : {"two", "one"}) {
        Turn(15, 2);
        Turn();
        EXPECT_EQ(TitleOn(first), title);
    }
    // A board that is added later shows the loaded cards at once.
    const NewsOutdoorView& third = AddBoard();
    Turn();
    EXPECT_TRUE(IsShown(third));
}

TEST_F(NewsTest, AnAbandonedLoadDoesNotDisturbTheNextOne) {
    const Ref<InfluencerNewsService> service = Begin();
    const auto controller = service->InfluencerNewsOutdoorController();
    const NewsOutdoorView& gone = AddBoard();
    Turn();
    EXPECT_EQ(controller->State(), NewsOutdoorControllerState::Loading);
    DestroyNow(gone.Node());
    EXPECT_EQ(controller->State(), NewsOutdoorControllerState::NotLoaded);
    const NewsOutdoorView& next = AddBoard();
    Turn();
    Server.Publish("news/news.json", Cards("en", {"one"}));
    TurnUntil([&] { return IsShown(next); }, 0.5);
    EXPECT_EQ(controller->State(), NewsOutdoorControllerState::Loaded);
    EXPECT_EQ(TitleOn(next), "one");
}

TEST_F(NewsTest, APictureWithoutAFileNameIsNotRequested) {
    for (const char* name : {"", ".", ".."})
        EXPECT_FALSE(
            Await(JsonFetcherUtils::GetCardThumbnail({Server.Url() + name, "", "", ""}, "", "etag")));
    EXPECT_THAT(Server.Requests(), IsEmpty());
}

TEST_F(NewsTest, WithoutAnAddressNothingIsRequested) {
    Part<NewsSettings>().Address.clear();
    Begin();
    const NewsOutdoorView& board = AddBoard();
    Turn(1, 20);
    EXPECT_FALSE(IsShown(board));
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
}
