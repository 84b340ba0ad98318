#pragma once

#include "audio/following/ComponentEventListener.h"
#include "audio/IReadOnlyAudioEventHandler.h"

namespace QLCore::AudioSystem {

// One sound on its borrowed source, from the setting up until the source is given back. Made, played and
// stopped by a player. The sound also stops when the object that it follows is switched off or destroyed.
class AudioEventHandler final : public IReadOnlyAudioEventHandler, public Engine::IDisposable {
public:
    // Takes the source back.
    using EndCallback = Engine::Callback<void(AudioEventHandler&)>;

    // A sound without a clip fails inside this call: the source has been given back when it returns.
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

    // The source's volume as the sound had set it.
    float OriginalVolume() const { return _originalVolume; }

    // Once, while Ready.
    void Play();

    // These two do nothing unless the sound plays.
    void Stop();
    void SetVolume(float volume);

    // Ends the sound without raising any event.
    void Dispose() override;

    std::string ToString() const;

private:
    void FollowObject();
    void OnObjectGone();
    void FinishHandler();
    Engine::Task<> FinishAfter(double seconds);
    // Whole seconds until the sound is certainly over.
    double PlayingTime() const;

    const Engine::Ref<EventData::AAudioEventData> _eventData;
    const Engine::Handle<Engine::AudioSource> _audioSource;
    const Engine::Handle<Engine::Transform> _objectToFollow;
    Engine::Handle<SubSystems::ComponentEventListener> _eventListener;
    // With one subscriber, who is observed only: the player owns this.
    Engine::Event<void(AudioEventHandler&)> _ended;
    const Engine::CancellationSource _finishCanceller;
    AudioEventState _state = AudioEventState::Ready;
    std::string _clipName;
    float _originalVolume = 0;
    float _clipLengthInSeconds = 0;
    Engine::Event<void()> _onFinish;
};

}
