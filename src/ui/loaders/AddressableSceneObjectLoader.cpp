/*
 * Requests a copy of a template through the load queue, and pairs it with the action that destroys
 * it.
 */
#include "ui/loaders/AddressableSceneObjectLoader.h"

namespace Quenlow::AddressableExtras::Loaders {

using namespace Engine;

Task<AddressableSceneObjectLoader::LoadedValue> AddressableSceneObjectLoader::Enqueue(
    Ref<AddressableLoadQueue> queue, AddressableAsset<SceneNode> asset, CancellationToken cancellationToken) {
    const Handle<SceneNode> instance = co_await AddressableExtensions::Instantiate(
        *queue, this, asset, _localPosition, _localRotation, Transform(), cancellationToken);
    // Disposing destroys the copy, so the base removes the current one when the next load begins.
    co_return LoadedValue{
        instance.Hold(), Make<Zimbary::Gameplay::Utils::LambdaDisposable>([instance] { Destroy(instance); })};
}

}
