/*
 * Sets up what a test needs to play the game's sounds, and registers the services where the game's
 * code looks them up. The constructor goes by dependency: settings and listener first, then the
 * service, the limiter and at last the loading queue with its pump. An engine must exist before an
 * object of this class is made and until it is gone, since its members create nodes and its
 * destructor disposes the service.
 */
#pragma once

#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "audio/AudioPlaybackLimiter.h"
#include "audio/AudioService.h"
#include "audio/events/SimpleAudioEventData.h"
#include "audio/OxlundAudioListenerResolver.h"
#include "engine/content/ContentStore.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"

// The game's sounds, for a test that has an engine: their services, a queue that loads them, and a listener.
class GameAudio {
    using ServiceLocator = Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

public:
    GameAudio() {
        using namespace Engine;
        using namespace QLCore::AudioSystem;
        using namespace Quenlow::AddressableExtras;
        using namespace Quenlow::Zimbary::Gameplay::Audio;
        // Init loads the settings, so they are registered before it.
        Part<ContentStore>().Register(AudioServiceSettings::Key, BuildSettings);
        Listener.Add<AudioListener>();
        // Service and limiter share one resolver, so both measure from the same listener.
        const auto resolver = Make<OxlundAudioListenerResolver>();
        Service->Init(resolver);
        // The limiter reads its configuration when it is asked, so a test may still change the
        // limits in LimiterConfig afterwards.
        Limiter = Make<AudioPlaybackLimiter>(LimiterConfig, resolver);
        ServiceLocator::Add(Service);
        ServiceLocator::Add(Limiter);
        const auto queue = Make<AddressableLoadQueue>(Make<Rules::SmoothFramerateScalingRule>(10, 30, 5, 20));
        ServiceLocator::Add(queue);
        _pump = Make<AssetQueuePump>(queue);
        _pump->Start();
    }

    ~GameAudio() { Service->Dispose(); }

    // A copy would dispose the same service a second time and share its listener.
    GameAudio(const GameAudio&) = delete;
    GameAudio& operator=(const GameAudio&) = delete;

    // A second and a half of silence.
    static Engine::Ref<Engine::AudioClip> MakeClip(const std::string& name) {
        // 1500 samples at 1000 a second, and the vector sets them to zero.
        return Engine::Make<Engine::AudioClip>(
            Engine::SoundData{1, 1000, std::vector<std::int16_t>(1500)}, name);
    }

    // The names of the clips that play, each with a space.
    static std::string Playing() {
        // The result is empty if nothing plays. A source without a clip adds nothing, and the
        // order is that of FindAll.
        std::string names;
        for (const auto& source : Engine::FindAll<Engine::AudioSource>())
            names += source->_clip ? source->_clip->Name() + " " : "";
        return names;
    }

    Engine::SceneNode& Listener = Engine::NewNode("Listener");
    const Engine::Ref<QLCore::AudioSystem::AudioService> Service =
        Engine::Make<QLCore::AudioSystem::AudioService>();
    const Engine::Ref<Quenlow::Zimbary::Gameplay::Audio::AudioPlaybackLimiterConfig> LimiterConfig =
        Engine::Make<Quenlow::Zimbary::Gameplay::Audio::AudioPlaybackLimiterConfig>();
    // Not const like the others, because it needs the resolver that the constructor makes.
    Engine::Ref<Quenlow::Zimbary::Gameplay::Audio::AudioPlaybackLimiter> Limiter;

private:
    static void BuildMixer(Engine::AudioMixer&) {}

    static void BuildSettings(QLCore::AudioSystem::AudioServiceSettings& settings) {
        // The mixer is the one that AssetOf keeps for BuildMixer, and the groups are added here.
        Engine::AudioMixer& mixer = Engine::AssetOf(BuildMixer);
        mixer.AddGroup("All", "All");
        settings.GeneralVolumeExposedKey = "All";
        settings.AudioEffectsMixerData = {mixer.AddGroup("Effects", "Effects"), "Effects"};
        settings.BackgroundMusicMixerData = {mixer.AddGroup("Music", "Music"), "Music"};
    }

    // Held here so that the pump lives as long as the sounds may be loaded.
    Engine::Ref<Quenlow::AddressableExtras::AssetQueuePump> _pump;
};
