/*
 * Enters a listener in Sound while it is enabled.
 */
#include "engine/audio/AudioListener.h"

#include "engine/audio/Sound.h"

namespace Engine {

void AudioListener::OnEnabled() {
    Part<Sound>().Add(*this);
}

void AudioListener::OnDisabled() {
    Part<Sound>().Remove(*this);
}

}
