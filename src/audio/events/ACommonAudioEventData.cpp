/*
 * Writes the authored settings to a source, the plain values first and then the curves. Sources
 * come from a pool and may carry the values of an earlier sound, so each plain value is written
 * even if it has its default.
 */
#include "audio/events/ACommonAudioEventData.h"

#include "engine/core/Log.h"

namespace QLCore::AudioSystem::EventData {

void ACommonAudioEventData::Configure(Engine::AudioSource& source) {
    source._volume = Volume;
    // A range of 0.9 to 1.1 varies the pitch from play to play, while the default of 1 to 1 keeps
    // it fixed.
    source._pitch = Pitch.RandomValue();
    source._loop = Loop;
    source._minDistance = MINDistance;
    source._maxDistance = MAXDistance;
    source._dopplerLevel = DopplerLevel;
    source._mute = Mute;
    source._bypassEffects = ByPassEffects;
    source._bypassListenerEffects = ByPassListenerEffects;
    source._bypassReverbZones = ByPassReverbZones;
    source._playOnAwake = PlayOnAwake;
    source._priority = Priority;
    source._spatialBlend = SpatialBlend;
    source._reverbZoneMix = ReverbZoneMix;
    source._rolloffMode = VolumeRolloff;

    // This check must come before the calls below, which dereference all four optionals.
    if (!SpreadAnimationCurve || !CustomRolloffAnimationCurve || !SpatialBlendAnimationCurve ||
        !ReverbZoneMixAnimationCurve)
        return;
    const auto apply = [](const Engine::Curve& authored, Engine::Curve& curve) {
        if (!authored.Keys().empty())
            curve = authored;
    };
    apply(*SpreadAnimationCurve, source._spreadCurve);
    apply(*CustomRolloffAnimationCurve, source._customRolloffCurve);
    apply(*SpatialBlendAnimationCurve, source._spatialBlendCurve);
    apply(*ReverbZoneMixAnimationCurve, source._reverbZoneMixCurve);
}

// This only logs: the caller must decide itself what happens to the source.
void ACommonAudioEventData::LogMissingClips() const {
    Engine::Log::Error(
        "[Audio Service] The audio event " + Name() + " is missing the audios clips reference", this);
}

}
