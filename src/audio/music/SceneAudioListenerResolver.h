#pragma once

#include "audio/music/IAudioListenerResolver.h"

#include <vector>

namespace QLCore::AudioSystem {

// Searches the loaded scenes for a listener whenever it has lost the last one.
class SceneAudioListenerResolver : public IAudioListenerResolver {
public:
    Engine::Handle<Engine::AudioListener> ActiveListener() final;

protected:
    SceneAudioListenerResolver();

private:
    // The first of the last search that is on.
    Engine::Handle<Engine::AudioListener> FindInCache() const;

    std::vector<Engine::Handle<Engine::AudioListener>> _cache;
    Engine::Handle<Engine::AudioListener> _current;
};

}
