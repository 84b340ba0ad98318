#pragma once

#include "audio/events/AAudioEventData.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// How far a sound can be heard: without an end, unless it comes wholly from its place.
class AudibleDistance {
public:
    AudibleDistance() = delete;

    static float Of(const Engine::AudioSource& source);
    static float Of(const ::QLCore::AudioSystem::EventData::AAudioEventData& data);
};

}
