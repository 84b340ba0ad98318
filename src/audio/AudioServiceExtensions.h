#pragma once

#include "assets/AddressableExtensions.h"
#include "audio/AudioPlaybackLimiter.h"
#include "audio/AudioService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Further functions that play sounds.
class AudioServiceExtensions {
public:
    AudioServiceExtensions() = delete;

    using AAudioEventData = ::QLCore::AudioSystem::EventData::AAudioEventData;
    using AudioService = ::QLCore::AudioSystem::AudioService;
    using Handler = AudioService::Handler;

    // Plays an effect at the position of an object. Returns none if the limiter refuses it.
    static Handler PlayLimitedAudioEffect(AudioService& service, AudioPlaybackLimiter& limiter,
        AAudioEventData& data, Engine::Transform& transformToFollow);

    // Plays background music in place of the current one. Music that this function has played last goes on if
    // it is still playing, instead of beginning anew.
    static void ContinueBackgroundMusic(AudioService& service, AAudioEventData& data);

    // Loads an effect, plays it, and releases it when it has ended. Returns none if the reference is empty,
    // or if the object to follow was destroyed during the load: a looping effect would never end then.
    template <std::derived_from<AAudioEventData> Event>
    static Engine::Task<Handler> PlayAudioEffect(Engine::Ref<AudioService> service,
        AddressableExtras::AddressableAsset<Event> data,
        Engine::Handle<Engine::Transform> transformToFollow = nullptr) {
        if (!data.IsRuntimeKeyValid())
            co_return nullptr;
        const bool isFollowing = static_cast<bool>(transformToFollow);
        const auto queue = Utils::ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
        const auto loaded = co_await AddressableExtras::AddressableExtensions::Load(*queue, service, data);
        if (isFollowing && !transformToFollow) {
            loaded.Dispose();
            co_return nullptr;
        }
        const Handler handler = service->PlayAudioEffect(*loaded.Value(), transformToFollow);
        if (handler->IsPlaying())
            handler->OnFinish().Subscribe([loaded] { loaded.Dispose(); });
        else
            loaded.Dispose();
        co_return handler;
    }
};

}
