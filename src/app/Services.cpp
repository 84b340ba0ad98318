#include "Services.h"

#include "assets/AddressableExtensions.h"
#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "audio/AudioService.h"
#include "content/sounds/Sounds.h"
#include "content/texts/Texts.h"
#include "engine/device/DeviceInfo.h"
#include "engine/scene/Scene.h"
#include "foundation/settings/AudioPrefs.h"
#include "localization/LocalizationSystem.h"
#include "player/cameras/CameraService.h"
#include "player/hud/HUDService.h"
#include "session/device/LocalPlugins.h"
#include "ui/input/InputManager.h"

using namespace Engine;
using namespace QLCore;
using namespace Quenlow;
using AddressableExtras::AddressableLoadQueue;
using AddressableExtras::AssetQueuePump;
using AudioSystem::AudioService;
using Zimbary::Gameplay::Utils::ServiceLocator;
using Zimbary::Gameplay::Utils::PrefsHandlers::AudioPrefs;

namespace {

struct Pump {
    Ref<AssetQueuePump> Running;
};

void StartAssetQueue() {
    const auto queue =
        Make<AddressableLoadQueue>(Make<AddressableExtras::Rules::SmoothFramerateScalingRule>(10, 30, 5, 20));
    ServiceLocator::Add(queue);
    Part<Pump>().Running = Make<AssetQueuePump>(queue);
    Part<Pump>().Running->Start();
}

void StartInput() {
    SceneNode& node = NewNode("Input");
    Part<Scenes>().Keep(node);
    ServiceLocator::Add(Make<Zimbary::Gameplay::InputSystem::InputManager>(node.Add<UiInputModule>()));
    ServiceLocator::Add(Make<Zimbary::Gameplay::HUD::HUDService>());
    ServiceLocator::Add(Make<Zimbary::Gameplay::CameraSystem::CameraService>());
}

void StartAudio() {
    Part<ContentStore>().Register(AudioSystem::AudioServiceSettings::Key, Content::BuildAudioSettings);
    const auto service = Make<AudioService>();
    service->Init(nullptr);
    service->VolumeConfiguration().SetBackgroundAudioVolume(AudioPrefs::MusicVolume());
    service->VolumeConfiguration().SetAudioEffectsVolume(AudioPrefs::SfxVolume());
    ServiceLocator::Add(service);
}

Task<> StartTexts() {
    AssetOf(Content::BuildLocalizationSettings);
    const auto service = Localization::LocalizationService::Instance();
    const std::vector<std::string> languages = service->GetSupportedLanguages();
    const std::string& wanted = Part<DeviceInfo>().SystemLanguage();
    const bool isSupported = std::ranges::find(languages, wanted) != languages.end();
    service->TryInitializeLocalizationMap(isSupported ? wanted : "en");
    co_await service->WaitForCompletedLocalization();
    ServiceLocator::Add(Make<Zimbary::Localization::LocalizationSystem>(service));
}

Task<> StartMusic() {
    const auto queue = ServiceLocator::Get<AddressableLoadQueue>();
    const auto service = ServiceLocator::Get<AudioService>();
    const auto music =
        co_await AddressableExtras::AddressableExtensions::Load(*queue, service, Content::Promenade());
    service->PlayBackgroundMusic(*music.Value(), false);
}

}

void StartServices() {
    Zimbary::Plugins::RegisterLocalPlugins();
    StartInput();
    StartAssetQueue();
    StartAudio();
    StartTexts().Forget();
    StartMusic().Forget();
}
