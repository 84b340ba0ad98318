#pragma once

#include "audio/pool/ObjectPool.h"
#include "engine/audio/AudioSource.h"

namespace QLCore::AudioSystem::SubSystems::ObjectPool {

// The pool of audio sources for all sounds. Each source has an object of its own, which survives scene
// changes.
class AudioPoolController final : public Engine::Counted, public Engine::IDisposable {
public:
    using AudioSourcePool = ObjectPool<Engine::Handle<Engine::AudioSource>>;

    // With warmUpElements, initialSize sources are created at once.
    AudioPoolController(int initialSize, int maxSize, bool warmUpElements);

    AudioSourcePool& Pool() { return _pool; }

    // Destroys all sources, also those in use.
    void Dispose() override;

private:
    const Engine::Handle<Engine::SceneNode> _root;
    AudioSourcePool _pool;
};

}
