#pragma once

#include "audio/events/AAudioEventData.h"
#include "audio/RangedFloat.h"

namespace QLCore::AudioSystem::EventData {

// The settings that all sounds with clips of their own have in common.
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
    // A new random value is chosen each time the sound is played.
    SubSystems::CustomAttributes::RangedFloat Pitch = {1, 1};
    float SpatialBlend = 0;
    float ReverbZoneMix = 1;
    float DopplerLevel = 1;
    Engine::AudioRolloffMode VolumeRolloff = Engine::AudioRolloffMode::Logarithmic;
    float MINDistance = 1;
    float MAXDistance = 500;
    // The curves are applied only if all four are set.
    std::optional<Engine::Curve> SpreadAnimationCurve;
    std::optional<Engine::Curve> CustomRolloffAnimationCurve;
    std::optional<Engine::Curve> SpatialBlendAnimationCurve;
    std::optional<Engine::Curve> ReverbZoneMixAnimationCurve;

    // Applies all settings but the clip. For a curve that is not set or has no keys, the source keeps its
    // previous one.
    void Configure(Engine::AudioSource& source) override;

protected:
    // Logs that an authored list of clips has been left empty.
    void LogMissingClips() const;
};

}
