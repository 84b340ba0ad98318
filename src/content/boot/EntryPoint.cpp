#include "content/boot/EntryPoint.h"

#include "boot/InitializationSequence.h"
#include "boot/steps/ActivityInitializers.h"
#include "boot/steps/AdsInitializer.h"
#include "boot/steps/FlowInitializers.h"
#include "boot/steps/InterfaceInitializers.h"
#include "boot/steps/NetworkInitializer.h"
#include "boot/steps/PlatformInitializers.h"
#include "boot/steps/PlayerInitializers.h"
#include "boot/steps/PropertyInitializers.h"
#include "boot/steps/ShooterGameInitializer.h"
#include "boot/steps/StoreInitializers.h"
#include "boot/steps/WorldInitializers.h"
#include "content/ads/Ads.h"
#include "content/boot/Intro.h"
#include "content/building/Site.h"
#include "content/hud/Overlays.h"
#include "content/items/AudioItems.h"
#include "content/items/AvatarItems.h"
#include "content/items/Gestures.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/Icons.h"
#include "content/items/VehicleItems.h"
#include "content/night/Night.h"
#include "content/night/Sleepwalkers.h"
#include "content/Players.h"
#include "content/screens/Screens.h"
#include "content/Square.h"
#include "content/store/Offers.h"
#include "content/Themes.h"
#include "content/toolkit/Toasts.h"
#include "services/ads/AdsComponents.h"
#include "session/games/AccountGamesManager.h"
#include "session/games/GamesIdentityPlugin.h"
#include "store/catalogue/StoreConstants.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Initialization;
using Quenlow::AddressableExtras::AddressableScene;

namespace {

void AddGamesAccount(SceneNode& parent) {
    using namespace Vostra::VXCore::AccountGamesIdentityProvider;
    SceneNode& node = parent.AddChild("Games account");
    auto& manager = node.Add<AccountGamesManager>();
    manager._gamesSdkProvider = node.Add<Hurlon::HurlonGamesIdentityProviderImpl>();
}

// The default limits for simultaneous sounds.
void ConfigureSoundLimits(Audio::AudioPlaybackLimiterConfig&) {}

Ref<AStep> AudioStep() {
    const auto step = Make<AudioServiceInitializer>();
    step->_playbackLimiterConfig = AssetOf(ConfigureSoundLimits);
    return step;
}

Ref<AStep> TweenStep() {
    const auto step = Make<TweenInitializer>();
    step->_settings = Make<Quenlow::Zimbary::Tools::TweenInitializerSettings>();
    return step;
}

Ref<AStep> InputStep(SceneNode& root) {
    const auto step = Make<InputManagerInitializer>();
    step->_eventSystem = root.Add<UiInputModule>();
    return step;
}

Ref<AStep> ItemsStep() {
    const auto step = Make<ItemServiceInitializer>();
    step->_avatarItems = WithIcons(AssetOf(BuildAvatarItems));
    step->_gestureItems = WithIcons(AssetOf(BuildGestures));
    step->_holdableItems = WithIcons(AssetOf(BuildHoldableItems));
    step->_houseItems = WithIcons(AssetOf(BuildHouseItems));
    step->_audioItems = AssetOf(BuildAudioItems);
    step->_vehicleItems = WithIcons(AssetOf(BuildVehicleItems));
    step->_privateServerThemesItems = AssetOf(BuildThemes);
    step->_contentPassItems = AssetOf(BuildPasses);
    step->_customWalkItems = WithIcons(AssetOf(BuildCustomWalkItems));
    step->_outfitItems = AssetOf(BuildOutfits);
    return step;
}

Ref<AStep> PlayersStep() {
    const auto step = Make<PlayerManagerInitializer>();
    step->_localPlayerTemplate = BuildLocalPlayer;
    step->_remotePlayerTemplate = BuildRemotePlayer;
    step->_initialSpawnId = SpawnPoints();
    step->_playerPowerUps = {AssetOf(BuildRainProtection)};
    return step;
}

// Taps ignore the player's own body, triggers and outlines.
Ref<AStep> ClicksStep(SceneNode& root) {
    const auto step = Make<WorldClickInitializer>();
    step->_handler = root.Add<InputSystem::WorldClick::WorldClickHandler>();
    step->_handler->_targetLayers = {
        LayerMask::All().Bits & ~(LayerMask::Of(OwnBodyLayer).Bits | LayerMask::Of(UntouchableLayer).Bits |
                                    LayerMask::Of(CanopyLayer).Bits | LayerMask::Of(OutlineLayer).Bits)};
    step->_handler->_raycastMargin = 0.2f;
    return step;
}

Ref<AStep> ScreensStep(SceneNode& root) {
    const auto step = Make<ScreenFlowInitializer>();
    step->_screenFlowTemplate = TemplateOf<Quenlow::ScreenFlow::ScreenManager>(BuildScreens);
    step->_screenFlowAnalytics = root.Add<Analytics::Helper::ScreenFlowAnalytics>();
    step->_registry = MakeScreenRegistry();
    return step;
}

AddressableScene MainScene() {
    return {._reference = "Square"};
}

Ref<AStep> GameStep() {
    const auto step = Make<GameControllerInitializer>();
    step->_mainScene = MainScene();
    step->_backKeyScreenConfigs = FirstScreens();
    return step;
}

Ref<AStep> CatalogueStep() {
    const auto step = Make<DynamicStoreInitializer>();
    step->_productionStores = Part<Store::StoreSettings>().Addresses;
    step->_storeCellConfigurations = StoreCells();
    return step;
}

Ref<AStep> JobsStep() {
    const auto step = Make<ActivityServiceInitializer>();
    step->_outfits = AssetOf(BuildWorkClothes);
    return step;
}

Ref<AStep> AdsStep() {
    const auto step = Make<AdsInitializer>();
    step->_adsConfig = Ref(&AssetOf(BuildAds));
    return step;
}

Ref<AStep> DeliveriesStep() {
    const auto step = Make<DeliveryMinigameServiceInitializer>();
    step->_leaveDeliveryToastConfig = AssetOf(ConfigureQuestion);
    return step;
}

Ref<AStep> HuntStep(SceneNode& root) {
    const auto step = Make<ShooterGameInitializer>();
    step->_enemiesTemplates = {Night::BuildSleepwalker, Night::BuildTallSleepwalker};
    step->_routeManager = Night::AddRoutes(root);
    return step;
}

Ref<AStep> RoomsStep() {
    const auto step = Make<RoomChangeInitializer>();
    step->_mainScene = MainScene();
    return step;
}

}

void BuildEntryPoint(Scene& scene) {
    SceneNode& root = scene.Add("Services");
    BuildStartUpPaper(scene.Add("StartUpPaper"));
    BuildFrameCounter(scene.Add("FrameCounter"));
    AddGamesAccount(root);
    root.Add<Ads::AdsApplicationPauseNotifier>();
    root.Add<InitializationSequence>()._schedule._steps = {
        Make<AddressablesInitializer>(),
        AudioStep(),
        TweenStep(),
        Make<DeepLinkInitializer>(),
        Make<AnalyticsSdkInitializer>(),
        Make<AnalyticsInitializer>(),
        Make<CrashReportInitializer>(),
        Make<IdfaPermissionInitialization>(),
        Make<GeoLocationInitializer>(),
        Make<NetworkInitializer>(),

        Make<LocalizationInitializer>(),
        ScreensStep(root),
        MakeToastStep(),
        Make<TransitionServiceInitializer>(),
        InputStep(root),
        Make<HUDServiceInitializer>(),
        ClicksStep(root),

        Make<EntitySystemInitializer>(),
        ItemsStep(),
        Make<PrivateProfileInitializer>(),
        Make<CameraServiceInitializer>(),
        Make<GestureServiceInitializer>(),
        Make<HotBarServiceInitializer>(),
        Make<ChatServiceInitializer>(),
        Make<InfluencerNewsInitializer>(),
        Make<MapServiceInitializer>(),
        PlayersStep(),
        Make<PlayerThumbnailInitializer>(),
        Make<HouseInitialization>(),
        Make<VehicleInitialization>(),
        Make<FriendSystemInitializer>(),
        Make<PrivateServerInitializer>(),
        MakeFriendToastStep(),
        CatalogueStep(),
        Make<PurchaseServiceInitializer>(),
        AdsStep(),
        GameStep(),
        RoomsStep(),
        JobsStep(),
        DeliveriesStep(),
        HuntStep(root),
    };
}

}
