#pragma once

#include "audio/music/SceneAudioListenerResolver.h"

namespace QLCore::AudioSystem {

// The resolver for programs that provide none of their own. Its constructor logs a warning about that.
class DefaultAudioListenerResolver final : public SceneAudioListenerResolver {
public:
    DefaultAudioListenerResolver();
};

}
