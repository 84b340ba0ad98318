#pragma once

#include "assets/AddressableExtensions.h"
#include "audio/AudioPlaybackLimiter.h"
#include "audio/AudioService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// More ways to play an effect.
class AudioServiceExtensions {
public:
    AudioServiceExtensions() = delete;

    using AAudioEventData = ::QLCore::AudioSystem::EventData::AAudioEventData;
    using AudioService = ::QLCore::AudioSystem::AudioService;
    using Handler = AudioService::Handler;

    // Plays it from the place of an object, or gives none if the limiter says no.
    static Handler PlayLimitedAudioEffect(AudioService& service, AudioPlaybackLimiter& limiter,
        AAudioEventData& data, Engine::Transform& transformToFollow);

    // Loads the effect, plays it and releases it at its end. Gives none if the reference is empty, or if the
    // object to follow has gone meanwhile: nothing would ever end a loop then.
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
