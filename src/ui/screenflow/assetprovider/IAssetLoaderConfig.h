#pragma once

#include "engine/scene/Object.h"
#include "engine/tasks/Routine.h"

namespace Quenlow::ScreenFlow::AssetProvider {

// How the template of a screen or popup is loaded, held and released.
class IAssetLoaderConfig {
public:
    virtual ~IAssetLoaderConfig() = default;

    // Whether the template is loaded as soon as the screen manager starts.
    virtual bool PreLoad() const = 0;

    // Whether the template stays loaded when its element has been removed.
    virtual bool DontUnloadAfterLoad() const = 0;

    // Whether the element is already in the scene: there is nothing to load and nothing to copy.
    virtual bool IsInScene() const = 0;

    // The template, or the element of the scene; none if there is neither.
    virtual Engine::Handle<Engine::Object> LoadedAsset() const = 0;

    virtual bool IsLoaded() const = 0;
    virtual bool IsLoading() const = 0;

    // Ends when the load has ended, successfully or not.
    virtual Engine::Routine Load() = 0;
    virtual void Unload() = 0;
    virtual void SetAsSceneAsset(Engine::Handle<Engine::Object> sceneInstanceInScene) = 0;
};

}
