#pragma once

#include "engine/core/Log.h"
#include "ui/screenflow/assetprovider/AssetProvider.h"
#include "ui/screenflow/assetprovider/IAssetLoaderConfig.h"

namespace Quenlow::ScreenFlow::AssetProvider {

// Loads a template through an asset provider, which finds it by the TAssetRef; or refers to an element that
// is already in the scene. If loads overlap, the result of the one that ends last is kept.
template <class TAsset, class TAssetRef>
class AssetLoadable : public Engine::Counted, public IAssetLoaderConfig {
public:
    bool _preload = false;
    bool _dontUnloadAfterLoad = false;
    Engine::Handle<AssetProvider> _loadingStrategy;
    TAssetRef _assetReference{};

    bool PreLoad() const override { return _preload; }

    bool DontUnloadAfterLoad() const override { return _dontUnloadAfterLoad; }

    bool IsInScene() const override { return _isInScene; }

    Engine::Handle<Engine::Object> LoadedAsset() const override {
        return Engine::Handle<TAsset>(_loadedAsset);
    }

    bool IsLoaded() const override { return static_cast<bool>(LoadedAsset()); }

    bool IsLoading() const override { return _isLoading; }

    Engine::Routine Load() override {
        if (_isInScene)
            co_return;
        if (!_loadingStrategy) {
            Engine::Log::Error("[AssetLoaderConfig:Load] -> LoadingStrategy is null");
            co_return;
        }
        // The mark resets _isLoading even if the provider ends without an asset, or the routine is stopped.
        const Engine::Ref self(this);
        const LoadingMark mark(_isLoading);
        co_await _loadingStrategy->template LoadAsync<TAsset>(
            _assetReference, [self](Engine::Ref<TAsset> asset) {
                self->_loadedAsset = std::move(asset);
                self->_isLoading = false;
            });
    }

    void Unload() override {
        if (!_isInScene && IsLoaded() && _loadingStrategy)
            _loadingStrategy->Unload(_loadedAsset);
    }

    void SetAsSceneAsset(Engine::Handle<Engine::Object> sceneInstanceInScene) override {
        _loadedAsset = sceneInstanceInScene.As<TAsset>().Hold();
        _isInScene = IsLoaded();
    }

private:
    class LoadingMark {
    public:
        explicit LoadingMark(bool& isLoading)
            : _isLoading(isLoading) {
            _isLoading = true;
        }

        ~LoadingMark() { _isLoading = false; }

        LoadingMark(const LoadingMark&) = delete;
        LoadingMark& operator=(const LoadingMark&) = delete;

    private:
        bool& _isLoading;
    };

    Engine::Ref<TAsset> _loadedAsset;
    bool _isInScene = false;
    bool _isLoading = false;
};

}
