#pragma once

#include "engine/audio/AudioListener.h"

namespace QLCore::AudioSystem {

// Finds the audio listener.
class IAudioListenerResolver : public Engine::Counted {
public:
    // The listener in use, or none.
    virtual Engine::Handle<Engine::AudioListener> ActiveListener() = 0;
};

}
