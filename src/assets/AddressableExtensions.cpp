/*
 * Builds a request object for each operation and hands it to the load queue, which runs it later
 * and completes the returned task. The requests keep their own copies of the asset, scene and
 * placement, so arguments passed by reference are used only during the call.
 */
#include "assets/AddressableExtensions.h"

#include "assets/requests/UnloadScene.h"

namespace Quenlow::AddressableExtras {

namespace {

// Drops the empty result but still passes on a failure. The task is taken by value so that it
// lives in the coroutine frame across the wait.
Engine::Task<> WithoutResult(Engine::Task<Requests::UnloadedScene> task) {
    co_await task;
}

}

Engine::Task<Engine::Handle<Engine::SceneNode>> AddressableExtensions::Instantiate(
    AddressableLoadQueue& queue, const Petitioner& petitioner,
    const AddressableAsset<Engine::SceneNode>& asset, const Engine::Vector3& position,
    const Engine::Quaternion& rotation, Engine::Handle<Engine::Transform> parent,
    Engine::CancellationToken cancellationToken) {
    return queue.Enqueue<Engine::Handle<Engine::SceneNode>>(
        petitioner, Engine::Make<Requests::InstantiateAsset>(
                        asset, position, rotation, std::move(parent), std::move(cancellationToken)));
}

Engine::Task<LoadedScene> AddressableExtensions::LoadScene(AddressableLoadQueue& queue,
    const Petitioner& petitioner, const AddressableScene& scene, Engine::SceneMode mode,
    Engine::CancellationToken cancellationToken) {
    return queue.Enqueue<LoadedScene>(
        petitioner, Engine::Make<Requests::LoadScene>(scene, mode, std::move(cancellationToken)));
}

Engine::Task<> AddressableExtensions::UnloadScene(AddressableLoadQueue& queue, const Petitioner& petitioner,
    const LoadedScene& scene, Engine::CancellationToken cancellationToken) {
    // Each call makes a new request, so the queue does not merge two unloads of the same scene.
    return WithoutResult(
        queue.Enqueue<Requests::UnloadedScene>(petitioner, scene.Unload(std::move(cancellationToken))));
}

}
