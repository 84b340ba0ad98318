#pragma once

#include "ui/screenflow/assetprovider/AssetProvider.h"

namespace Quenlow::ScreenFlow::AssetProvider {

// Takes templates from the built-in resources, by their path: a std::string. An empty path names nothing.
class ResourcesAssetProvider final : public AssetProvider {
protected:
    Engine::Ref<Engine::Object> LoadObject(const std::any& arg) override;
    Engine::Routine LoadObjectAsync(
        std::any arg, std::function<void(const Engine::Ref<Engine::Object>&)> onComplete) override;

    // Resources go with their last reference.
    void UnloadObject(Engine::Ref<Engine::Object>) override {}
};

}
