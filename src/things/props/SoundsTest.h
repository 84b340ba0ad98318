#pragma once

#include "audio/AudioService.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay {

// For test scenes: plays a sound.
class SoundsTest final : public Engine::Component {
public:
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _audioData;

    void Trigger() const {
        Utils::ServiceLocator::Get<::QLCore::AudioSystem::AudioService>()->PlayAudioEffect(*_audioData);
    }
};

}
