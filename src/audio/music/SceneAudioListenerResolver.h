#pragma once

#include "audio/music/IAudioListenerResolver.h"

#include <vector>

namespace QLCore::AudioSystem {

// Searches the loaded scenes for a listener whenever the last one was disabled or destroyed.
class SceneAudioListenerResolver : public IAudioListenerResolver {
public:
    Engine::Handle<Engine::AudioListener> ActiveListener() final;

protected:
    SceneAudioListenerResolver();

private:
    // The first enabled listener among those that the last search found.
    Engine::Handle<Engine::AudioListener> FindInCache() const;

    std::vector<Engine::Handle<Engine::AudioListener>> _cache;
    Engine::Handle<Engine::AudioListener> _current;
};

}
