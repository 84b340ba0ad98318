#pragma once

#include "assets/AddressableExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenflow/assetprovider/AssetProvider.h"
#include "ui/screenflow/assetprovider/IAssetLoaderConfig.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Loads the template of a screen or popup through the game's load queue. T is the component on the template's
// root. The template is loaded once, and stays until Unload.
template <class T>
class AddressableLoaderConfig final : public Engine::Counted,
                                      public ScreenFlow::AssetProvider::IAssetLoaderConfig {
    using Loaded = AddressableExtras::LoadedAsset<T>;

public:
    bool _preLoad = false;
    AddressableExtras::AddressableAsset<T> _assetReference;

    bool PreLoad() const override { return _preLoad; }

    void SetPreLoad(bool preLoad) { _preLoad = preLoad; }

    bool DontUnloadAfterLoad() const override { return false; }

    void SetDontUnloadAfterLoad(bool) {
        throw Engine::InvalidOperationError(
            "Unload behaviour of addressable screens is controlled by the addressable-asset package");
    }

    bool IsInScene() const override { return false; }

    Engine::Handle<Engine::Object> LoadedAsset() const override {
        return Engine::Handle<T>(GetAsset().Value());
    }

    bool IsLoaded() const override { return _asset && _asset.HasSucceeded(); }

    bool IsLoading() const override { return _asset && !_asset.IsCompleted(); }

    const AddressableExtras::AddressableAsset<T>& AssetReference() const { return _assetReference; }

    // The loaded template, or an empty one.
    Loaded GetAsset() const { return IsLoaded() ? _asset.Get() : Loaded(); }

    // Waits for a load that is already running. Does nothing if the template is loaded.
    Engine::Routine Load() override {
        const bool isFirst = !IsLoaded() && !IsLoading();
        if (isFirst) {
            const auto queue = Utils::ServiceLocator::TryGet<AddressableExtras::AddressableLoadQueue>();
            if (!queue)
                co_return;
            _cancellationSource = Engine::CancellationSource();
            _asset = AddressableExtras::AddressableExtensions::Load<T>(
                *queue, this, _assetReference, _cancellationSource.Token());
        }
        const Engine::Task<Loaded> loading = _asset;
        try {
            co_await loading;
        } catch (...) {
            // Only the call that started the load reports its failure, and only if the load was not
            // cancelled.
            if (isFirst && _asset == loading)
                throw;
        }
    }

    // Also cancels a load that is running.
    void Unload() override {
        _cancellationSource.Cancel();
        GetAsset().Dispose();
        _asset = {};
    }

    void SetAsSceneAsset(Engine::Handle<Engine::Object>) override {
        throw Engine::InvalidOperationError("Addressable scenes cannot be stored in scene");
    }

    Engine::Handle<ScreenFlow::AssetProvider::AssetProvider> LoadingStrategy() const { ThrowNoStrategy(); }

    void SetLoadingStrategy(Engine::Handle<ScreenFlow::AssetProvider::AssetProvider>) { ThrowNoStrategy(); }

    void ClearLoadedAssetRef() {}

private:
    [[noreturn]] static void ThrowNoStrategy() {
        throw Engine::InvalidOperationError("Addressable screens don't use configurable loading strategy");
    }

    Engine::CancellationSource _cancellationSource;
    Engine::Task<Loaded> _asset;
};

}
