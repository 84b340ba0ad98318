#pragma once

#include "audio/events/AAudioEventData.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// The distance up to which a sound can be heard. It is infinite unless the sound is fully spatial.
class AudibleDistance {
public:
    AudibleDistance() = delete;

    static float Of(const Engine::AudioSource& source);
    static float Of(const ::QLCore::AudioSystem::EventData::AAudioEventData& data);
};

}
