/*
 * Supplies the pool with the functions that make, activate, reset and destroy audio sources. The
 * sources are children of one root kept across scene changes, and are active only while handed
 * out.
 */
#include "audio/pool/AudioPoolController.h"

#include "engine/scene/Scene.h"

namespace QLCore::AudioSystem::SubSystems::ObjectPool {

using Source = Engine::Handle<Engine::AudioSource>;

namespace {

Engine::SceneNode& NewRoot() {
    Engine::SceneNode& root = Engine::NewNode("[AudioSystem] AudioSourcePool");
    Engine::Part<Engine::Scenes>().Keep(root);
    return root;
}

Source NewSource(Engine::SceneNode& root) {
    Engine::SceneNode& node = root.AddChild("AudioSource");
    node.SetActive(false);
    return node.Add<Engine::AudioSource>();
}

void Activate(const Source& source) {
    source->Node().SetActive(true);
}

void Reset(const Source& source) {
    if (!source)
        return;
    // An idle source must not hold on to the clip it played last.
    source->_clip = nullptr;
    source->Node().SetActive(false);
}

void DestroyObject(const Source& source) {
    if (source)
        Engine::Destroy(source->Node());
}

}

// Without warmUpElements, initialSize only reserves room and sources are made on demand. The fixed
// true turns on the check for double releases.
AudioPoolController::AudioPoolController(int initialSize, int maxSize, bool warmUpElements)
    : _root(NewRoot())
    , _pool([root = _root] { return NewSource(*root); }, Activate, Reset, DestroyObject, true, initialSize,
          warmUpElements ? initialSize : 0, maxSize) {}

void AudioPoolController::Dispose() {
    // The pool destroys only its idle sources; those in use go with the root, as its children.
    _pool.Dispose();
    Engine::Destroy(_root);
}

}
