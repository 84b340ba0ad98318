#pragma once

#include "audio/events/AAudioEventData.h"
#include "audio/RangedFloat.h"

namespace QLCore::AudioSystem::EventData {

// What all sounds with clips of their own have in common.
class ACommonAudioEventData : public AAudioEventData {
public:
    bool Mute = false;
    bool ByPassEffects = false;
    bool ByPassListenerEffects = false;
    bool ByPassReverbZones = false;
    bool PlayOnAwake = false;
    bool Loop = false;
    int Priority = 128;
    float Volume = 1;
    // Drawn anew for each time that the sound is played.
    SubSystems::CustomAttributes::RangedFloat Pitch = {1, 1};
    float SpatialBlend = 0;
    float ReverbZoneMix = 1;
    float DopplerLevel = 1;
    Engine::AudioRolloffMode VolumeRolloff = Engine::AudioRolloffMode::Logarithmic;
    float MINDistance = 1;
    float MAXDistance = 500;
    // They count only if all four are there.
    std::optional<Engine::Curve> SpreadAnimationCurve;
    std::optional<Engine::Curve> CustomRolloffAnimationCurve;
    std::optional<Engine::Curve> SpatialBlendAnimationCurve;
    std::optional<Engine::Curve> ReverbZoneMixAnimationCurve;

    // Sets up everything but the clip. What the sound says nothing about keeps what the source had before.
    void Configure(Engine::AudioSource& source) override;

protected:
    // Logs that an authored list of clips has been left empty.
    void LogMissingClips() const;
};

}
