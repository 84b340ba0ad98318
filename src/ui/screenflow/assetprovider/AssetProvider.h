#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/scene/SceneNode.h"

#include <any>
#include <functional>

namespace Quenlow::ScreenFlow::AssetProvider {

// Loads templates. The argument that identifies a template depends on the provider.
class AssetProvider : public Engine::DataAsset {
public:
    // Loads a template within this call. Returns none if there is no such template of type T.
    template <class T>
    Engine::Ref<T> Load(const std::any& arg) {
        return Cast<T>(LoadObject(arg));
    }

    // Calls onComplete with the loaded template, or with none if it is not a T. It is not called if the
    // argument identifies nothing.
    template <class T>
    Engine::Routine LoadAsync(std::any arg, std::function<void(Engine::Ref<T>)> onComplete) {
        return LoadObjectAsync(
            std::move(arg), [onComplete = std::move(onComplete)](
                                const Engine::Ref<Engine::Object>& asset) { onComplete(Cast<T>(asset)); });
    }

    // Releases the template, and clears the reference.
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
