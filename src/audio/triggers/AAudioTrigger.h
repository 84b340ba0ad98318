#pragma once

#include "audio/AudioService.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays an authored sound when its time has come.
class AAudioTrigger : public Engine::Component {
public:
    using AAudioEventData = ::QLCore::AudioSystem::EventData::AAudioEventData;

    Engine::Ref<AAudioEventData> _audioData;

    const Engine::Ref<AAudioEventData>& AudioData() const { return _audioData; }

    void OnStarted() override;

    virtual void PlayAudio() = 0;

protected:
    // None before the start, and once the service has gone.
    const Engine::Handle<::QLCore::AudioSystem::AudioService>& AudioService() const { return _audioService; }

private:
    Engine::Handle<::QLCore::AudioSystem::AudioService> _audioService;
};

}
