/*
 * Starts a scene load in the content store and wraps the scene it yields in a LoadedScene, which
 * can in turn create the request that unloads it.
 */
#include "assets/requests/LoadScene.h"

#include "assets/requests/UnloadScene.h"

namespace Quenlow::AddressableExtras::Requests {

Engine::Ref<UnloadScene> LoadedScene::Unload(Engine::CancellationToken token) const {
    return Engine::Make<UnloadScene>(_scene, std::move(token));
}

LoadScene::LoadScene(
    AddressableScene asset, Engine::SceneMode mode, Engine::CancellationToken cancellationToken)
    : AAddressableRequest(std::move(cancellationToken))
    , _asset(std::move(asset))
    , _mode(mode) {}

Engine::Task<LoadedScene> LoadScene::Start() {
    const auto loading = Engine::Part<Engine::ContentStore>().LoadScene(_asset.RuntimeKey(), _mode);
    // Stored before the wait, so that Abort can release the scene while it is still loading.
    _handle = loading.Handle;
    co_return LoadedScene(co_await loading.Result);
}

}
