/*
 * Stores the arguments of one instantiation and, when the queue runs the request, passes them to
 * the content store with the asset's runtime key.
 */
#include "assets/requests/InstantiateAsset.h"

namespace Quenlow::AddressableExtras::Requests {

InstantiateAsset::InstantiateAsset(AddressableAsset<Engine::SceneNode> asset, Engine::Vector3 position,
    Engine::Quaternion rotation, Engine::Handle<Engine::Transform> parent,
    Engine::CancellationToken cancellationToken)
    : AAddressableRequest(std::move(cancellationToken))
    , _asset(std::move(asset))
    , _position(position)
    , _rotation(rotation)
    , _parent(std::move(parent)) {}

Engine::Task<Engine::Handle<Engine::SceneNode>> InstantiateAsset::Start() {
    const Engine::Handle<Engine::SceneNode> parent = _parent ? &_parent->Node() : nullptr;
    const auto loading =
        Engine::Part<Engine::ContentStore>().Instantiate(_asset.RuntimeKey(), {parent, _position, _rotation});
    // Set before the task is returned, so that Abort can release the copy while it is still being
    // loaded.
    _handle = loading.Handle;
    return loading.Result;
}

}
