/*
 * Declares the request that loads a scene and the result it delivers. The result keeps a handle to
 * the scene and makes the matching unload request from it, which takes effect only when it is run.
 */
#pragma once

#include "assets/AddressableScene.h"
#include "assets/requests/AAddressableRequest.h"

namespace Quenlow::AddressableExtras::Requests {

// Only declared here, so code that uses the request returned by Unload must include UnloadScene.h.
class UnloadScene;

// A loaded scene. It stays until it is unloaded.
struct LoadedScene {
    // The queue's Convert needs this for the value it returns when an outcome holds another type.
    LoadedScene() = default;

    explicit LoadedScene(Engine::Handle<Engine::Scene> scene)
        : _scene(std::move(scene)) {}

    const Engine::Handle<Engine::Scene>& Scene() const { return _scene; }

    // Creates the request that unloads the scene.
    Engine::Ref<UnloadScene> Unload(Engine::CancellationToken token = {}) const;

private:
    Engine::Handle<Engine::Scene> _scene;
};

class LoadScene final : public AAddressableRequest<LoadedScene> {
public:
    LoadScene(AddressableScene asset, Engine::SceneMode mode, Engine::CancellationToken cancellationToken);

private:
    Engine::Task<LoadedScene> Start() override;

    const AddressableScene _asset;
    const Engine::SceneMode _mode;
};

}
