#pragma once

#include "ui/screenflow/assetprovider/AssetProvider.h"

namespace Quenlow::ScreenFlow::AssetProvider {

// Loads templates from the built-in resources. The argument is their path, as a std::string; an empty path
// identifies nothing.
class ResourcesAssetProvider final : public AssetProvider {
protected:
    Engine::Ref<Engine::Object> LoadObject(const std::any& arg) override;
    Engine::Routine LoadObjectAsync(
        std::any arg, std::function<void(const Engine::Ref<Engine::Object>&)> onComplete) override;

    // Resources are released with their last reference.
    void UnloadObject(Engine::Ref<Engine::Object>) override {}
};

}
