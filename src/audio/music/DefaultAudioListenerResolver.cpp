#include "audio/music/DefaultAudioListenerResolver.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"

namespace QLCore::AudioSystem {

using Listener = Engine::Handle<Engine::AudioListener>;

namespace {

bool IsActive(const Listener& listener) {
    return listener && listener->IsOn();
}

}

DefaultAudioListenerResolver::DefaultAudioListenerResolver() {
    Engine::Log::Warning(
        "[Audio Service] You are currently using the default audio listener resolver that finds the audio "
        "listener through the find objects calls, which is not ideal. To get a better performance in this "
        "behaviour, implement a custom IAudioListenerResolver and pass it in the initialization call of the "
        "audioService");
    _cache = Engine::FindAll<Engine::AudioListener>();
    _current = FindInCache();
}

Listener DefaultAudioListenerResolver::ActiveListener() {
    if (IsActive(_current))
        return _current;
    _current = FindInCache();
    if (!_current) {
        _cache = Engine::FindAll<Engine::AudioListener>();
        _current = FindInCache();
    }
    return _current;
}

Listener DefaultAudioListenerResolver::FindInCache() const {
    const auto found = std::ranges::find_if(_cache, IsActive);
    return found == _cache.end() ? nullptr : *found;
}

}
