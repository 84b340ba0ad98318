/*
 * Finds the active audio listener with few scene searches: it tries the last listener, then the
 * cached ones, and searches the scenes again only if none of those is on.
 */
#include "audio/music/SceneAudioListenerResolver.h"

#include "engine/scene/Scene.h"

namespace QLCore::AudioSystem {

using Listener = Engine::Handle<Engine::AudioListener>;

namespace {

bool IsActive(const Listener& listener) {
    return listener && listener->IsOn();
}

}

// FindInCache reads _cache, so _cache must stay declared before _current.
SceneAudioListenerResolver::SceneAudioListenerResolver()
    : _cache(Engine::FindAll<Engine::AudioListener>())
    , _current(FindInCache()) {}

Listener SceneAudioListenerResolver::ActiveListener() {
    if (IsActive(_current))
        return _current;
    _current = FindInCache();
    // While no listener is on, each call gets here and repeats the full search.
    if (!_current) {
        _cache = Engine::FindAll<Engine::AudioListener>();
        _current = FindInCache();
    }
    return _current;
}

Listener SceneAudioListenerResolver::FindInCache() const {
    const auto found = std::ranges::find_if(_cache, IsActive);
    return found == _cache.end() ? nullptr : *found;
}

}
