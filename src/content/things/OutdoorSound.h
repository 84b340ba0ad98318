#pragma once

#include "audio/AudioService.h"
#include "audio/events/SimpleAudioEventData.h"

namespace Content {

// Plays a sound of the open air while its object is active. In a room, the listener hears it softly.
class OutdoorSound final : public Engine::Component {
public:
    Engine::Ref<QLCore::AudioSystem::EventData::SimpleAudioEventData> _sound;

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Engine::Ref<QLCore::AudioSystem::AudioService> _service;
    QLCore::AudioSystem::AudioService::Handler _playing;
    Engine::Handle<Engine::AudioListener> _listener;
    // From 0 in the open air to 1 in a room.
    float _shelter = 0;
};

}
