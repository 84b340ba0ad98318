/*
 * Loads templates by path from the content store, at once or in a routine; an argument that holds
 * no std::string makes any_cast throw.
 */
#include "ui/screenflow/assetprovider/ResourcesAssetProvider.h"

#include "engine/content/ContentStore.h"

namespace Quenlow::ScreenFlow::AssetProvider {

using namespace Engine;

Ref<Object> ResourcesAssetProvider::LoadObject(const std::any& arg) {
    const auto& path = std::any_cast<const std::string&>(arg);
    return path.empty() ? nullptr : Part<ContentStore>().LoadResourceNow<Object>(path);
}

Routine ResourcesAssetProvider::LoadObjectAsync(
    std::any arg, std::function<void(const Ref<Object>&)> onComplete) {
    const auto path = std::any_cast<std::string>(arg);
    // An empty path skips onComplete, where LoadObject returns null.
    if (!path.empty())
        onComplete(co_await ContentStore::LoadResource<Object>(path));
}

}
