#include "content/ads/AdScenes.h"

#include "ads/examples/AdLifecycleLogTest.h"
#include "content/ads/Ads.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Widgets.h"
#include "foundation/services/ServiceLocator.h"
#include "localization/LocalizationSystem.h"

namespace Content {

using namespace Engine;
using namespace QLCore::Ads::Examples;
using AdsMediationIntegration::AdsMediationSdkAdLifecycleLogTest;
using AdsMediationIntegration::ExampleMediationAdSystemDelegate;
using QLCore::Ads::Utils::OutputStack;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

void BuildBanner(AdLocationConfig& place) {
    place._location = "banner";
    place._adType = AdConfig::AdPlacementType::Banner;
}

Button& AddPlainButton(SceneNode& parent, std::string text, const Color32& color) {
    UiImage& plate = AddPlate(parent, text, color);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 84));
    AddText(plate.Node(), "Text", std::move(text), 32, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    return plate.Node().Add<Button>();
}

OutputStack& AddLog(SceneNode& screen) {
    UiImage& hollow = AddPlate(screen, "Log", Hollow);
    hollow.Rectangle().Fill(640, 60, 60, 60);
    hollow.Node().Add<Mask>();
    auto& log = hollow.Node().Add<OutputStack>();
    log._outputText = AddText(hollow.Node(), "Text", "", 32);
    log._outputText->Rectangle().Fill(40, 40, 40, 40);
    return log;
}

SceneNode& AddIndicator(SceneNode& screen) {
    UiImage& plate = AddPlate(screen, "Loading", Paper);
    plate.Rectangle().Place({1, 0}, {340, 220}, {-270, 210});
    AddSpinner(plate.Node(), "Please wait");
    plate.Node().SetActive(false);
    return plate.Node();
}

// Builds a test scene with a host for the ads library and buttons that drive it. Returns the column of
// buttons.
template <class Test, class Delegate>
SceneNode& BuildTest(Scene& scene, std::string title, std::string text) {
    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.SetClearMode(ClearMode::Color);
    camera.SetBackgroundColor(Leaf);
    SceneNode& screen = scene.Add("Screen");
    AddCanvas(screen);
    screen.Add<CanvasRaycaster>();
    SceneNode& column = AddColumn(screen, std::move(title), std::move(text));
    OutputStack& log = AddLog(screen);

    auto& host = screen.Add<Delegate>();
    host._initializationStrategy = Ref(&AssetOf(BuildAdSlots));
    auto& rewarded = screen.Add<ExampleRewardedAdUIResponseActor>();
    rewarded._outputStack = log;
    host._rewardedAdUIResponseActor = rewarded;
    auto& interstitial = screen.Add<ExampleInterstitialAdUIResponseActor>();
    interstitial._outputStack = log;
    interstitial._loadingIndicator = AddIndicator(screen);
    host._interstitialAdUIResponseActor = interstitial;

    auto& test = screen.Add<Test>();
    test._systemDelegate = host;
    test._loadingIndicator = interstitial._loadingIndicator;
    test._rewardedLocation = Ref(&AssetOf(BuildWeaponRent));
    test._interstitialLocation = Ref(&AssetOf(BuildWorldEntry));
    test._bannerLocation = Ref(&AssetOf(BuildBanner));
    test._rewardedButton = AddPlainButton(column, "Rewarded", Leaf);
    test._interstitialButton = AddPlainButton(column, "Interstitial", Leaf);
    test._bannerButton = AddPlainButton(column, "Banner", Leaf);
    test._loadButton = AddPlainButton(column, "Load", Clay);
    test._showButton = AddPlainButton(column, "Show", Clay);
    test._hideButton = AddPlainButton(column, "Hide", Clay);
    return column;
}

}

void BuildAdsScene(Scene& scene) {
    // The ads show texts in the player's language.
    const auto texts = QLCore::Localization::LocalizationService::Instance();
    texts->TryInitializeLocalizationMap(Part<DeviceInfo>().SystemLanguage());
    ServiceLocator::Add(Make<Quenlow::Zimbary::Localization::LocalizationSystem>(texts));

    SceneNode& column = BuildTest<AdsMediationSdkAdLifecycleLogTest, ExampleMediationAdSystemDelegate>(
        scene, "Ads", "Choose a format, then load and show.");
    SceneNode& screen = *column.Parent();
    screen.Require<ExampleMediationAdSystemDelegate>()._initConfig = Ref(&AssetOf(BuildAdSdkConfig));
    screen.Require<AdsMediationSdkAdLifecycleLogTest>()._openTestMenuButton =
        AddPlainButton(column, "Test menu", Faded);
}

void BuildNoAdsScene(Scene& scene) {
    BuildTest<AdLifecycleLogTest, ExampleIqlAdSystemDelegate>(
        scene, "No ads", "There is no ad network: every load fails.");
}

}
