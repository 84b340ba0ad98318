#pragma once

#include "audio/music/SceneAudioListenerResolver.h"

namespace QLCore::AudioSystem {

// For programs that bring none of their own, and are told so.
class DefaultAudioListenerResolver final : public SceneAudioListenerResolver {
public:
    DefaultAudioListenerResolver();
};

}
