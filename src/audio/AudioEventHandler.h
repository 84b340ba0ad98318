#pragma once

#include "audio/following/ComponentEventListener.h"
#include "audio/IReadOnlyAudioEventHandler.h"

namespace QLCore::AudioSystem {

// One sound on a source from the pool, from its set-up until the source returns to the pool. Players create,
// play and stop it. The sound also stops when the object that it follows is disabled or destroyed.
class AudioEventHandler final : public IReadOnlyAudioEventHandler, public Engine::IDisposable {
public:
    // Called when the sound has ended, to return its source to the pool.
    using EndCallback = Engine::Callback<void(AudioEventHandler&)>;

    // If the sound has no clip, the end callback runs inside this call.
    AudioEventHandler(EventData::AAudioEventData& eventData, Engine::Handle<Engine::AudioSource> audioSource,
        Engine::Handle<Engine::AudioMixerGroup> mixerGroup, const EndCallback& endCallback,
        Engine::Handle<Engine::Transform> objectToFollow);

    EventData::AAudioEventData& AudioEventData() const override { return *_eventData; }

    AudioEventState State() const override { return _state; }

    float EventDurationInSeconds() const override { return _clipLengthInSeconds + _eventData->DelaySeconds; }

    float ClipLengthInSeconds() const override { return _clipLengthInSeconds; }

    bool IsPlaying() const override { return _state == AudioEventState::Playing; }

    bool IsLooping() const override { return _audioSource && _audioSource->_loop; }

    const Engine::Handle<Engine::AudioSource>& GetAudioSource() const override { return _audioSource; }

    Engine::EventPort<void()>& OnFinish() override { return _onFinish; }

    const Engine::Handle<Engine::Transform>& ObjectToFollow() const { return _objectToFollow; }

    // The authored volume of the sound.
    float OriginalVolume() const { return _originalVolume; }

    // Starts the sound. Does nothing unless the state is Ready.
    void Play();

    // Stops the sound. Does nothing unless it is playing.
    void Stop();
    // Sets the volume of the sound's source. Does nothing unless the sound is playing.
    void SetVolume(float volume);

    // Ends the handler without raising any event. An audio source that is still playing is not stopped.
    void Dispose() override;

    std::string ToString() const;

private:
    void FollowObject();
    void OnFollowedObjectLost();
    void FinishHandler();
    Engine::Task<> FinishAfter(double seconds);
    // An upper bound for the time until the sound has ended, in whole seconds.
    double PlayingTime() const;

    const Engine::Ref<EventData::AAudioEventData> _eventData;
    const Engine::Handle<Engine::AudioSource> _audioSource;
    const Engine::Handle<Engine::Transform> _objectToFollow;
    Engine::Handle<SubSystems::ComponentEventListener> _eventListener;
    // The player is the only subscriber. It owns this handler, so the event must hold the player weakly.
    Engine::Event<void(AudioEventHandler&)> _ended;
    const Engine::CancellationSource _finishCanceller;
    AudioEventState _state = AudioEventState::Ready;
    std::string _clipName;
    float _originalVolume = 0;
    float _clipLengthInSeconds = 0;
    Engine::Event<void()> _onFinish;
};

}
