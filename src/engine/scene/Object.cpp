/*
 * Numbers objects and ends their lives: Destroy queues a request, while DestroyNow calls
 * OnDestroyRequested at once, which by default leads straight to MarkDestroyed.
 */
#include "engine/scene/Object.h"

#include "engine/core/Runtime.h"
#include "engine/scene/SceneLoop.h"

namespace Engine {

namespace {

// Meshes are also made on other threads.
std::atomic<int> lastId = 0;

}

Object::Object()
    : _id(++lastId) {}

Object::~Object() {
    if (_life)
        _life->Cancel();
}

const CancellationToken& Object::LifeToken() const {
    // The source is made at the first request. MarkDestroyed had none to cancel if the object was
    // destroyed earlier, so that is made up for here.
    if (!_life) {
        _life.emplace();
        if (IsDestroyed())
            _life->Cancel();
    }
    return _life->Token();
}

void Object::MarkDestroyed() {
    _isDestroyed = true;
    LifetimeOf().Destroyed = true;
    if (_life)
        _life->Cancel();
}

void Destroy(const Handle<Object>& object) {
    if (object)
        Part<SceneLoop>().RequestDestruction(object);
}

void DestroyNow(Object& object) {
    if (object.IsDestroyed())
        return;
    // Keeps the object alive through the call, even if its owner lets go of it.
    const Ref<Object> kept(&object);
    object.OnDestroyRequested();
}

}
