/*
 * Carries one sound from setup on a given source to its end. The constructor configures the source
 * and Play starts it; the end comes from a timer, from the loss of the followed object or from the
 * owner. Stop silences the source and raises _onFinish. FinishHandler raises _ended, through which
 * the owner takes the source back, and then disposes the handler.
 */
#include "audio/AudioEventHandler.h"

#include "engine/tasks/Waits.h"
#include "engine/values/Format.h"

#include <cmath>

namespace QLCore::AudioSystem {

AudioEventHandler::AudioEventHandler(EventData::AAudioEventData& eventData,
    Engine::Handle<Engine::AudioSource> audioSource, Engine::Handle<Engine::AudioMixerGroup> mixerGroup,
    const EndCallback& endCallback, Engine::Handle<Engine::Transform> objectToFollow)
    : _eventData(&eventData)
    , _audioSource(std::move(audioSource))
    , _objectToFollow(std::move(objectToFollow)) {
    // Subscribed first, because a missing clip raises _ended while the constructor is still
    // running.
    _ended.Subscribe(endCallback);
    _audioSource->_output = std::move(mixerGroup);
    eventData.Configure(*_audioSource);
    if (!_audioSource->_clip) {
        _state = AudioEventState::Failed;
        FinishHandler();
        return;
    }
    _clipName = _audioSource->_clip->Name();
    _clipLengthInSeconds = _audioSource->_clip->Length();
    _originalVolume = _audioSource->_volume;
    if (_objectToFollow)
        FollowObject();
}

void AudioEventHandler::FollowObject() {
    _eventListener = _objectToFollow->Node().Add<SubSystems::ComponentEventListener>();
    _eventListener->OnBehaviourDisable().Subscribe(this, &AudioEventHandler::OnFollowedObjectLost);
    _eventListener->OnBehaviourDestroy().Subscribe(this, &AudioEventHandler::OnFollowedObjectLost);
}

void AudioEventHandler::OnFollowedObjectLost() {
    Stop();
    FinishHandler();
}

void AudioEventHandler::Play() {
    if (_state != AudioEventState::Ready || !_audioSource->_clip)
        return;
    _audioSource->Play(_eventData->DelaySeconds);
    _state = AudioEventState::Playing;
    // A looping sound gets no timer and plays until it is stopped or its followed object is lost.
    if (!_audioSource->_loop)
        FinishAfter(PlayingTime()).Forget();
}

double AudioEventHandler::PlayingTime() const {
    const float pitch = _audioSource->_pitch;
    // Only slowed playback changes the length: a 3 s clip at pitch 0.5 with a delay of 0.5 s gives
    // 6.5, rounded up to 7. At pitch 2 the full 3 s still count, so the source is held longer than
    // the clip sounds.
    const float clip = pitch > 0 && pitch < 1 ? _clipLengthInSeconds / pitch : _clipLengthInSeconds;
    return std::ceil(_eventData->DelaySeconds + clip);
}

Engine::Task<> AudioEventHandler::FinishAfter(double seconds) {
    co_await Engine::RealDelay(seconds, _finishCanceller.Token());
    Stop();
    FinishHandler();
}

void AudioEventHandler::Stop() {
    if (_state != AudioEventState::Playing)
        return;
    if (_audioSource)
        _audioSource->Stop();
    // Changed before the subscribers run, so that a Stop called by one of them returns at once and
    // does not raise _onFinish again.
    _state = AudioEventState::Finished;
    _onFinish.Raise();
}

void AudioEventHandler::FinishHandler() {
    // Must come before Dispose, which clears the subscribers.
    _ended.Raise(*this);
    Dispose();
}

void AudioEventHandler::SetVolume(float volume) {
    if (_state == AudioEventState::Playing)
        _audioSource->_volume = volume;
}

void AudioEventHandler::Dispose() {
    _state = AudioEventState::Finished;
    _finishCanceller.Cancel();
    _onFinish.Clear();
    _ended.Clear();
    if (!_eventListener)
        return;
    _eventListener->Dispose();
    // Otherwise each sound would leave its listener component behind on the followed object.
    Engine::Destroy(_eventListener);
}

std::string AudioEventHandler::ToString() const {
    return Engine::Format("Audio Event = \"{0}\"\nSelected Clip = \"{1}\"\nEvent Duration = {2}\nState = {3}",
        _eventData->Name(), _clipName, EventDurationInSeconds(), _state);
}

}
