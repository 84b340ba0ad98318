#pragma once

#include "audio/pool/ObjectPool.h"
#include "engine/audio/AudioSource.h"

namespace QLCore::AudioSystem::SubSystems::ObjectPool {

// The sources of all sounds, on objects of their own that survive scene changes.
class AudioPoolController final : public Engine::Counted, public Engine::IDisposable {
public:
    using AudioSourcePool = ObjectPool<Engine::Handle<Engine::AudioSource>>;

    // With the warm-up, so many sources as the initial size are there from the start.
    AudioPoolController(int initialSize, int maxSize, bool warmUpElements);

    AudioSourcePool& Pool() { return _pool; }

    // Destroys all sources, also those in use.
    void Dispose() override;

private:
    const Engine::Handle<Engine::SceneNode> _root;
    AudioSourcePool _pool;
};

}
