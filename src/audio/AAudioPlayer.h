#pragma once

#include "audio/AudioEventHandler.h"
#include "audio/following/SoftParenting.h"
#include "audio/pool/AudioPoolController.h"

namespace QLCore::AudioSystem {

// Plays sounds of one kind. Each sound gets an audio source from the pool, which returns to the pool when the
// sound has ended.
class AAudioPlayer : public Engine::Counted, public Engine::IDisposable {
public:
    AAudioPlayer(Engine::Ref<SubSystems::ObjectPool::AudioPoolController> pool,
        Engine::Ref<SubSystems::SoftParenting::SoftParentingController> softParenting,
        Engine::Handle<Engine::AudioMixerGroup> mixerGroup);

    // Stops the sound if this player is playing it; otherwise does nothing.
    void StopAudio(const Engine::Ref<IReadOnlyAudioEventHandler>& readOnlyHandler);

    void StopAllAudios();

    void Dispose() override { StopAllAudios(); }

protected:
    using Handler = Engine::Ref<AudioEventHandler>;

    // Plays a sound, at the position of an object if there is one. If the sound has no clip, the returned
    // handler has already finished.
    Handler Start(
        EventData::AAudioEventData& audioEvent, const Engine::Handle<Engine::Transform>& objectToFollow);

    // Called when a sound's source is set up, just before it plays.
    virtual void OnReady(AudioEventHandler&) {}

    // The sound's own handler if this player is playing it, or else none.
    Handler FindPlaying(const Engine::Ref<IReadOnlyAudioEventHandler>& readOnlyHandler) const;

    // The handlers whose sources have not been returned to the pool yet.
    std::vector<Handler> _handlers;

private:
    void Unregister(AudioEventHandler& handler);

    const Engine::Ref<SubSystems::ObjectPool::AudioPoolController> _pool;
    const Engine::Ref<SubSystems::SoftParenting::SoftParentingController> _softParenting;
    const Engine::Handle<Engine::AudioMixerGroup> _mixerGroup;
};

}
