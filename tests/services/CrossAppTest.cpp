#include "engine/content/ContentStore.h"
#include "engine/device/Links.h"
#include "engine/device/ScriptedPlugin.h"
#include "engine/scene/Scene.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "services/crossapp/CrossAppBannerCanvasGroupController.h"
#include "services/crossapp/CrossAppVideoBannerController.h"
#include "services/crossapp/ExternalAppOpenerPlugin.h"
#include "session/connection/VersionUpdateHelper.h"
#include "support/UiTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::CrossApp;
using namespace VXCore::Plugins::ExternalAppOpener;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr const char* VideoPath = "Videos/Test";

void BuildClip(VideoClip& clip) {
    clip.Size = {8, 8};
    clip.FrameRate = 10;
    clip.FrameCount = 30;
    clip.DrawFrame = [](DrawList&, int) {};
}

void BuildApp(CrossAppConfig& app) {
    app._crossAppId = "mavrix";
    app._appUrlScheme = "";
    app._appPackage = "com.example.app";
    app._appName = "Another game";
    app._videoAssetResourcePath = VideoPath;
}

}

class CrossAppTest : public UiTest {
protected:
    CrossAppTest() {
        Log::SetPrinted(false);
        Part<Links>().SetBrowser([this](const std::string& address) { Opened.push_back(address); });
        Part<Quenlow::Zimbary::Gameplay::Connection::StorePageSettings>().BaseURL = "https://store.example";
        Part<ContentStore>().Register(VideoPath, BuildClip);
        const auto opener = Make<ScriptedPlugin>();
        opener->On("callExternalApp", [this](const PluginArguments& arguments) {
            Extras =
                dynamic_cast<const PluginMap&>(*PluginValueAs<Ref<PluginObject>>(arguments.at(4))).Entries;
            const int answer = IsInstalled ? 1 : 2;
            SendMessageTo(PluginValueAs<std::string>(arguments.at(0)),
                PluginValueAs<std::string>(arguments.at(static_cast<std::size_t>(answer))), "text");
            return PluginValue();
        });
        Part<PluginBridge>().Register(std::string(ExternalAppOpenerPluginAndroid::PackageName) + "." +
                                          ExternalAppOpenerPluginAndroid::ClassName,
            opener);
        SetAndroid(34);
    }

    static void SetAndroid(int level) {
        const auto version = Make<ScriptedPlugin>();
        version->SetField("SDK_INT", level);
        Part<PluginBridge>().Register("android.os.Build$VERSION", version);
    }

    CrossAppVideoBannerController& AddBanner() {
        SceneNode& screen = MakeCanvas("Screen").Node();
        screen.SetActive(false);
        SceneNode& node = AddRectangle(screen, "Banner").Node();
        auto& video = node.Add<CrossAppVideoController>();
        video._placeholder = AddWidget<UiImage>(node, "Placeholder");
        video._rawImage = AddWidget<RawImage>(node, "Video");
        video._rawImage->Node().SetActive(false);
        video._videoPlayer = node.Add<VideoPlayer>();
        auto& banner = node.Add<CrossAppVideoBannerController>();
        banner._videoController = video;
        banner._title = AddWidget<UiText>(node, "Title");
        banner._adsTag = node.AddChild("Tag");
        banner._crossAppHighlightButton = MakeButton(node, "Play", "Play").Node().Get<Button>();
        banner._crossAppConfigs = {Ref(&AssetOf(BuildApp))};
        screen.Add<CrossAppManager>()._crossAppButtons = {node};
        screen.SetActive(true);
        return banner;
    }

    std::vector<std::string> Opened;
    OrderedMap<std::string, std::string> Extras;
    bool IsInstalled = true;
};

TEST_F(CrossAppTest, ABannerPlaysItsClipOverAndOver) {
    const CrossAppVideoBannerController& banner = AddBanner();
    const VideoPlayer& player = *banner._videoController->_videoPlayer;
    TurnUntil([&] { return player.IsPlaying(); }, 0.02);
    EXPECT_EQ(banner._title->Text(), "Another game");
    EXPECT_TRUE(banner._videoController->_rawImage->Node().IsActive());
    // The clip starts again before it reaches its last frames.
    for (int i = 0; i < 80; ++i) {
        Turn(0.1);
        EXPECT_LE(player.Frame(), 26);
        EXPECT_TRUE(player.IsPlaying());
    }
}

TEST_F(CrossAppTest, OldDevicesShowTheStillPicture) {
    SetAndroid(16);
    const CrossAppVideoBannerController& banner = AddBanner();
    int failures = 0;
    Turn(0.1, 3);
    EXPECT_FALSE(banner._videoController->_rawImage->Node().IsActive());
    banner._videoController->Setup(Ref(&AssetOf(BuildClip)), nullptr, nullptr, [&] { ++failures; });
    EXPECT_EQ(failures, 1);
}

TEST_F(CrossAppTest, AClickOpensTheAppOrElseItsPageInTheStore) {
    const CrossAppVideoBannerController& banner = AddBanner();
    Turn(0.1, 3);
    Click(*banner._crossAppHighlightButton);
    Turn(0, 2);
    EXPECT_THAT(Opened, IsEmpty());
    EXPECT_EQ(Extras.At("FROM_APP"), "EmptyValue");

    IsInstalled = false;
    Click(*banner._crossAppHighlightButton);
    Turn(0, 2);
    EXPECT_THAT(Opened, ElementsAre("https://store.example/store/apps/details?id=com.example.app"));
    EXPECT_THAT(Logged(LogLevel::Warning), Contains("Failed to Open URL: text"));
}

TEST_F(CrossAppTest, ABannerFadesIn) {
    SceneNode& node = MakeCanvas("Screen").Node();
    auto& controller = node.Add<CrossAppBannerCanvasGroupController>();
    controller._canvasGroupHolder = node.AddChild("Holder");
    controller._canvasGroup = controller._canvasGroupHolder->Add<CanvasGroup>();
    controller.Setup();
    EXPECT_FALSE(controller._canvasGroupHolder->IsActive());
    controller.TryChangingToNextState(VideoBannerCanvasState::Enabled); // FadeIn comes first
    EXPECT_FALSE(controller._canvasGroupHolder->IsActive());
    controller.TryChangingToNextState(VideoBannerCanvasState::FadeIn);
    Turn(0.1, 4);
    EXPECT_FLOAT_EQ(controller._canvasGroup->Alpha(), 1);
}
