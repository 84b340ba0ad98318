#pragma once

#include "audio/AudioEventHandler.h"
#include "audio/following/SoftParenting.h"
#include "audio/pool/AudioPoolController.h"

namespace QLCore::AudioSystem {

// Plays sounds of one kind: lends each a source from the pool, and takes that back when the sound has ended.
class AAudioPlayer : public Engine::Counted, public Engine::IDisposable {
public:
    AAudioPlayer(Engine::Ref<SubSystems::ObjectPool::AudioPoolController> pool,
        Engine::Ref<SubSystems::SoftParenting::SoftParentingController> softParenting,
        Engine::Handle<Engine::AudioMixerGroup> mixerGroup);

    // Stops a sound that this player plays; any other is left alone.
    void StopAudio(const Engine::Ref<IReadOnlyAudioEventHandler>& readOnlyHandler);

    void StopAllAudios();

    void Dispose() override { StopAllAudios(); }

protected:
    using Handler = Engine::Ref<AudioEventHandler>;

    // Plays a sound, from the place of an object if there is one. A sound without a clip comes back finished.
    Handler Start(
        EventData::AAudioEventData& audioEvent, const Engine::Handle<Engine::Transform>& objectToFollow);

    // A sound is set up and about to be played.
    virtual void OnReady(AudioEventHandler&) {}

    // The handler if this player has it and it plays, or else none.
    Handler FindPlaying(const Engine::Ref<IReadOnlyAudioEventHandler>& readOnlyHandler) const;

    // Those that have not given back their sources yet.
    std::vector<Handler> _handlers;

private:
    void Unregister(AudioEventHandler& handler);

    const Engine::Ref<SubSystems::ObjectPool::AudioPoolController> _pool;
    const Engine::Ref<SubSystems::SoftParenting::SoftParentingController> _softParenting;
    const Engine::Handle<Engine::AudioMixerGroup> _mixerGroup;
};

}
