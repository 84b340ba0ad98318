#pragma once

#include "engine/audio/AudioListener.h"

namespace QLCore::AudioSystem {

// Knows where the player hears from.
class IAudioListenerResolver : public Engine::Counted {
public:
    // The listener that counts at the moment, or none.
    virtual Engine::Handle<Engine::AudioListener> ActiveListener() = 0;
};

}
