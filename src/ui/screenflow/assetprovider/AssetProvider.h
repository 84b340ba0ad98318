#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/scene/SceneNode.h"

#include <any>
#include <functional>

namespace Quenlow::ScreenFlow::AssetProvider {

// Where templates come from. What names one depends on the provider.
class AssetProvider : public Engine::DataAsset {
public:
    // Loads within this call; none if there is no such T.
    template <class T>
    Engine::Ref<T> Load(const std::any& arg) {
        return Cast<T>(LoadObject(arg));
    }

    // Hands over what was loaded, or none if that is no T. Where nothing is named, nothing is handed over.
    template <class T>
    Engine::Routine LoadAsync(std::any arg, std::function<void(Engine::Ref<T>)> onComplete) {
        return LoadObjectAsync(
            std::move(arg), [onComplete = std::move(onComplete)](
                                const Engine::Ref<Engine::Object>& asset) { onComplete(Cast<T>(asset)); });
    }

    // Releases what the variable holds, and clears it.
    template <class T>
    void Unload(Engine::Ref<T>& instance) {
        UnloadObject(std::exchange(instance, nullptr));
    }

protected:
    virtual Engine::Ref<Engine::Object> LoadObject(const std::any& arg) = 0;
    virtual Engine::Routine LoadObjectAsync(
        std::any arg, std::function<void(const Engine::Ref<Engine::Object>&)> onComplete) = 0;
    virtual void UnloadObject(Engine::Ref<Engine::Object> instance) = 0;

private:
    template <class T>
    static Engine::Ref<T> Cast(const Engine::Ref<Engine::Object>& asset) {
        if constexpr (std::is_base_of_v<Engine::Component, T>) {
            if (const auto* node = dynamic_cast<Engine::SceneNode*>(asset.Get()))
                return node->Get<T>().Hold();
        }
        return Engine::Ref<T>(dynamic_cast<T*>(asset.Get()));
    }
};

}
