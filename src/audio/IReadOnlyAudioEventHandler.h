#pragma once

#include "audio/events/AAudioEventData.h"
#include "engine/core/Event.h"

namespace QLCore::AudioSystem {

enum class AudioEventState { Ready = 0, Playing = 1, Finished = 2, Failed = 3 };

// A sound that was started, as its caller sees it.
class IReadOnlyAudioEventHandler : public Engine::Counted {
public:
    virtual EventData::AAudioEventData& AudioEventData() const = 0;
    virtual AudioEventState State() const = 0;
    // The delay before the clip plus the clip's length.
    virtual float EventDurationInSeconds() const = 0;
    virtual float ClipLengthInSeconds() const = 0;
    virtual bool IsPlaying() const = 0;
    virtual bool IsLooping() const = 0;
    // The audio source, which belongs to a pool: once the sound has ended, it plays other sounds.
    virtual const Engine::Handle<Engine::AudioSource>& GetAudioSource() const = 0;
    // Raised when the sound stops, for whatever reason.
    virtual Engine::EventPort<void()>& OnFinish() = 0;
};

}
