#include "content/Game.h"

#include "audio/AudioServiceSettings.h"
#include "content/ads/AdNetwork.h"
#include "content/ads/AdScenes.h"
#include "content/boot/AlreadyRunning.h"
#include "content/boot/EntryPoint.h"
#include "content/boot/Intro.h"
#include "content/items/Tags.h"
#include "content/night/Night.h"
#include "content/preview/Animations.h"
#include "content/preview/Sleepwalkers.h"
#include "content/preview/Thumbnails.h"
#include "content/Roles.h"
#include "content/Settings.h"
#include "content/sounds/Sounds.h"
#include "content/Square.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Gems.h"
#include "content/Winter.h"
#include "engine/content/ContentStore.h"

namespace Content {

using namespace Engine;

void Register() {
    AssetOf(BuildSettings);
    AssetOf(BuildLocalizationSettings);
    AssetOf(BuildTags);
    Part<ContentStore>().Register(QLCore::AudioSystem::AudioServiceSettings::Key, BuildAudioSettings);
    RegisterGemInTexts();
    AdsMediationIntegration::AdsMediationSdk::Use(Make<AdNetwork>());
    RegisterSuitcaseInTexts();
    auto& scenes = Part<Scenes>();
    scenes.Register("EntryPointLoading", BuildIntro);
    scenes.Register("EntryPoint", BuildEntryPoint);
    scenes.Register("AlreadyRunning", BuildAlreadyRunning);
    scenes.Register("Square", BuildSquare);
    scenes.Register("Winter", BuildWinter);
    scenes.Register("Night", Night::BuildNight);
    scenes.Register("Animations", BuildAnimations);
    scenes.Register("Thumbnails", BuildThumbnails);
    scenes.Register("Sleepwalkers", BuildSleepwalkersScene);
    scenes.Register("Ads", BuildAdsScene);
    scenes.Register("NoAds", BuildNoAdsScene);
}

void StartScene(const std::string& name) {
    const std::map<std::string, std::string> scenesByName{{"animations", "Animations"},
        {"thumbnails", "Thumbnails"}, {"zombies", "Sleepwalkers"}, {"ads", "Ads"}, {"no-ads", "NoAds"},
        {"already-running", "AlreadyRunning"}};
    const auto found = scenesByName.find(name);
    if (found == scenesByName.end())
        throw Error("There is no scene " + name + "; see --help.");
    auto& scenes = Part<Scenes>();
    scenes.SetActive(scenes.LoadNow(found->second, scenes.FunctionOf(found->second)));
}

void Start() {
    auto& scenes = Part<Scenes>();
    scenes.LoadNow("EntryPointLoading", scenes.FunctionOf("EntryPointLoading"));
}

}
