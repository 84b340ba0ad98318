#include "audio/GameAudio.h"
#include "boot/settings/SecretSettingsOpenButton.h"
#include "boot/settings/SettingsScreenController.h"
#include "content/Game.h"
#include "content/screens/Screens.h"
#include "content/Settings.h"
#include "engine/device/Links.h"
#include "foundation/settings/AudioPrefs.h"
#include "foundation/settings/NamingPrefs.h"
#include "foundation/settings/QualitySettingsPrefs.h"
#include "localization/LocalizationSystem.h"
#include "player/PlayersTest.h"
#include "session/device/LocalPlugins.h"
#include "ui/components/FpsOverlayManager.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Utils::PrefsHandlers;
using Quenlow::Zimbary::Tools::TweenButton;
using SettingsScreen::SettingsScreenView;
using Utils::ServiceLocator;

namespace {

// The game's own settings screen, for a player in a room.
class SettingsScreenTest : public PlayersTest {
protected:
    SettingsScreenTest() {
        Quenlow::Zimbary::Plugins::RegisterLocalPlugins();
        Content::Register();
        const auto texts = QLCore::Localization::LocalizationService::Instance();
        texts->TryInitializeLocalizationMap("en");
        ServiceLocator::Add(Make<Quenlow::Zimbary::Localization::LocalizationSystem>(texts));
        ServiceLocator::Add(
            Ref(&Copy(TemplateOf<Quenlow::ScreenFlow::ScreenManager>(Content::BuildScreens))));
    }

    SettingsScreenView& Open() {
        Enter();
        const auto screens = ServiceLocator::Get<Quenlow::ScreenFlow::ScreenManager>();
        screens->SendTrigger(AssetOf(Content::ConfigureSettings));
        TurnUntil([&] { return screens->CurrentScreenInstance() && !screens->IsTransiting(); });
        Turn(0, 2);
        return *screens->CurrentScreenInstance().As<SettingsScreenView>();
    }

    static void Close(SettingsScreenView& view) { view.StartRoutine(view.Hide({})); }

    static void Press(const Component& button) {
        PointerEvent event;
        button.Node().Get<TweenButton>()->OnPointerClick(event);
    }

    GameAudio Audio;
};

}

TEST_F(SettingsScreenTest, VolumesApplyAtOnceAndSettingsAreStoredWhenTheScreenCloses) {
    SettingsScreenView& view = Open();
    EXPECT_EQ(view._playerName->Text(), "me");
    EXPECT_EQ(view._tag->Text().substr(0, 1), "#");
    view._musicSlider->SetValue(0.25f);
    EXPECT_NEAR(Audio.Service->VolumeConfiguration().BackgroundAudioVolume(), 0.25f, 0.001f);
    EXPECT_EQ(AudioPrefs::MusicVolume(), 1);

    std::string events;
    NamingPrefs::ShowOwnNameChanged().Subscribe([&](bool show) { events += show ? "own+" : "own-"; });
    NamingPrefs::ShowOthersNamesChanged().Subscribe(
        [&](bool show) { events += show ? "others+" : "others-"; });
    QualitySettingsPrefs::HighQualitySettingsChanged().Subscribe(
        [&](bool isHigh) { events += isHigh ? "high" : "low"; });
    Press(*view._showOwnNameToggle);
    EXPECT_TRUE(view._showOwnNameToggle->Selected());
    Press(*view._showOwnNameToggle);
    Press(*view._showOthersNamesToggle);
    EXPECT_EQ(events, "");
    const bool wasHigh = QualitySettingsPrefs::HighQuality();
    Close(view);
    EXPECT_EQ(events, std::string("own-others-") + (wasHigh ? "high" : "low"));
    EXPECT_EQ(AudioPrefs::MusicVolume(), 0.25f);
    EXPECT_FALSE(view.Controller());
    view._musicSlider->SetValue(0.5f);
    EXPECT_NEAR(Audio.Service->VolumeConfiguration().BackgroundAudioVolume(), 0.25f, 0.001f);
}

TEST_F(SettingsScreenTest, TheEmailIsMaskedUntilThePlayerRevealsIt) {
    SettingsScreenView& view = Open();
    EXPECT_TRUE(view._accountConnectionGroup->IsActive());
    EXPECT_FALSE(view._accountInfoLine->IsActive());
    EXPECT_FALSE(view._registerButton->Interactable()) << "there is no session";
    view.SetAccountVisibility("me@example.com", true);
    EXPECT_FALSE(view._accountConnectionGroup->IsActive());
    EXPECT_TRUE(view._deleteAccountButton->Node().IsActive());
    EXPECT_EQ(view._emailField->Content(), TextContent::Masked);
    Press(*view._emailVisibilityButton);
    EXPECT_EQ(view._emailField->Content(), TextContent::Standard);
    Press(*view._emailVisibilityButton);
    EXPECT_EQ(view._emailField->Content(), TextContent::Masked);
}

TEST_F(SettingsScreenTest, TheButtonsForPagesOpenTheBrowser) {
    Content::UseServers({.Pages = "http://pages"});
    std::vector<std::string> opened;
    Part<Links>().SetBrowser([&](const std::string& address) { opened.push_back(address); });
    SettingsScreenView& view = Open();
    for (const auto& button : {view._supportButton, view._termsOfServiceButton, view._privacyPolicyButton,
             view._deleteAccountButton}) {
        button->Node().SetActive(true);
        Press(*button);
    }
    EXPECT_THAT(opened, testing::ElementsAre("http://pages/support", "http://pages/terms",
                            "http://pages/privacy", "http://pages/privacy-delete"));
}

TEST_F(SettingsScreenTest, HoldingTheVersionTogglesTheFrameRateOverlay) {
    auto& manager = NewNode("Frames").Add<Zimbary::FpsOverlayManager>();
    manager._fpsOverlay = NewNode("Overlay");
    const SettingsScreenView& view = Open();
    auto& version = view._version->Node().Require<SettingsScreen::FpsOverlaySecretOpenButton>();
    PointerEvent event;
    version.OnPointerDown(event);
    Turn(4.9);
    version.OnPointerUp(event);
    Turn(1, 2);
    EXPECT_TRUE(manager._fpsOverlay->IsActive());
    version.OnPointerDown(event);
    Turn(5);
    EXPECT_FALSE(manager._fpsOverlay->IsActive());
    Turn(5, 2);
    EXPECT_FALSE(manager._fpsOverlay->IsActive()) << "once";
}
