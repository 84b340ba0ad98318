#pragma once

#include "assets/AddressableLoadQueue.h"
#include "assets/requests/InstantiateAsset.h"
#include "assets/requests/LoadAsset.h"
#include "assets/requests/LoadScene.h"

namespace Quenlow::AddressableExtras {

using Requests::LoadedAsset;
using Requests::LoadedScene;

// Loads content through the queue. Each request names the petitioner that it is made for. If the token is
// cancelled, the caller stops waiting, and content that arrives later is released.
class AddressableExtensions {
public:
    AddressableExtensions() = delete;

    template <class T>
    static Engine::Task<LoadedAsset<T>> Load(AddressableLoadQueue& queue, const Petitioner& petitioner,
        const AddressableAsset<T>& asset, Engine::CancellationToken cancellationToken = {}) {
        return queue.Enqueue<LoadedAsset<T>>(
            petitioner, Engine::Make<Requests::LoadAsset<T>>(asset, std::move(cancellationToken)));
    }

    // Creates a copy of the template in the world. Without a parent it becomes a root object.
    static Engine::Task<Engine::Handle<Engine::SceneNode>> Instantiate(AddressableLoadQueue& queue,
        const Petitioner& petitioner, const AddressableAsset<Engine::SceneNode>& asset,
        const Engine::Vector3& position = Engine::Vector3(0),
        const Engine::Quaternion& rotation = Engine::Quaternion(1, 0, 0, 0),
        Engine::Handle<Engine::Transform> parent = nullptr, Engine::CancellationToken cancellationToken = {});

    static Engine::Task<LoadedScene> LoadScene(AddressableLoadQueue& queue, const Petitioner& petitioner,
        const AddressableScene& scene, Engine::SceneMode mode = Engine::SceneMode::Single,
        Engine::CancellationToken cancellationToken = {});

    static Engine::Task<> UnloadScene(AddressableLoadQueue& queue, const Petitioner& petitioner,
        const LoadedScene& scene, Engine::CancellationToken cancellationToken = {});
};

}
