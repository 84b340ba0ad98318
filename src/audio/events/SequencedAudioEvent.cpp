/*
 * Hands each configured source the next clip of the sequence, then runs the base configuration.
 */
#include "audio/events/SequencedAudioEvent.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

void SequencedAudioEvent::Configure(Engine::AudioSource& source) {
    if (_clips.empty()) {
        LogMissingClips();
        return;
    }
    source._clip = _clips[_nextClip];
    // With three clips the index runs 0, 1, 2, then 0 again.
    _nextClip = (_nextClip + 1) % _clips.size();
    ACommonAudioEventData::Configure(source);
}

}
