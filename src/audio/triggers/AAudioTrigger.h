#pragma once

#include "audio/AudioService.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Base of components that play an authored sound.
class AAudioTrigger : public Engine::Component {
public:
    using AAudioEventData = ::QLCore::AudioSystem::EventData::AAudioEventData;

    Engine::Ref<AAudioEventData> _audioData;

    const Engine::Ref<AAudioEventData>& AudioData() const { return _audioData; }

    void OnStarted() override;

    virtual void PlayAudio() = 0;

protected:
    // None before OnStarted, and once the service has been destroyed.
    const Engine::Handle<::QLCore::AudioSystem::AudioService>& AudioService() const { return _audioService; }

private:
    Engine::Handle<::QLCore::AudioSystem::AudioService> _audioService;
};

}
