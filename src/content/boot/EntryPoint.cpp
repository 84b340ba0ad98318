#include "content/boot/EntryPoint.h"

#include "boot/InitializationSequence.h"
#include "boot/steps/InterfaceInitializers.h"
#include "boot/steps/NetworkInitializer.h"
#include "boot/steps/PlatformInitializers.h"
#include "boot/steps/WorldInitializers.h"
#include "content/boot/SquareInitializer.h"
#include "content/dressing/DressingRoom.h"
#include "content/hud/Hud.h"
#include "content/items/AvatarItems.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/Toasts.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Initialization;

namespace {

void AddGamesAccount(SceneNode& parent) {
    using namespace Vostra::VXCore::AccountGamesIdentityProvider;
    SceneNode& node = parent.AddChild("Games account");
    auto& manager = node.Add<AccountGamesManager>();
    manager._gamesSdkProvider = node.Add<Hurlon::HurlonGamesIdentityProviderImpl>();
}

Ref<Main::ScreenRegistry> MakeRegistry() {
    const auto registry = Make<Main::ScreenRegistry>();
    registry->_mainHud = AssetOf(ConfigureHud);
    registry->_onboarding = AssetOf(ConfigureAvatarCreation);
    registry->_triggeredScreens = {{"Wardrobe", AssetOf(ConfigureWardrobe)}};
    registry->_waiting = AssetOf(ConfigureWaiting);
    registry->_generic = AssetOf(ConfigureMessage);
    return registry;
}

// As many sounds as the game can have.
void ConfigureSoundLimits(Audio::AudioPlaybackLimiterConfig&) {}

Ref<AStep> AudioStep() {
    const auto step = Make<AudioServiceInitializer>();
    step->_playbackLimiterConfig = AssetOf(ConfigureSoundLimits);
    return step;
}

Ref<AStep> InputStep(SceneNode& root) {
    const auto step = Make<InputManagerInitializer>();
    step->_eventSystem = root.Add<UiInputModule>();
    return step;
}

Ref<AStep> ItemsStep() {
    const auto step = Make<ItemServiceInitializer>();
    step->_avatarItems = AssetOf(BuildAvatarItems);
    step->_customWalkItems = AssetOf(BuildCustomWalkItems);
    return step;
}

Ref<AStep> ScreensStep(SceneNode& root) {
    const auto step = Make<ScreenFlowInitializer>();
    step->_screenFlowTemplate = TemplateOf<Quenlow::ScreenFlow::ScreenManager>(BuildScreens);
    step->_screenFlowAnalytics = root.Add<Analytics::Helper::ScreenFlowAnalytics>();
    step->_registry = MakeRegistry();
    return step;
}

}

void BuildEntryPoint(Scene& scene) {
    SceneNode& root = scene.Add("Services");
    AddGamesAccount(root);
    root.Add<InitializationSequence>()._schedule._steps = {
        Make<AddressablesInitializer>(),
        AudioStep(),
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

        Make<EntitySystemInitializer>(),
        ItemsStep(),
        Make<PrivateProfileInitializer>(),
        Make<CameraServiceInitializer>(),
        Make<GestureServiceInitializer>(),
        Make<HotBarServiceInitializer>(),
        Make<ChatServiceInitializer>(),
        Make<SquareInitializer>(),
    };
}

}
