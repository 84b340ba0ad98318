#pragma once

#include "assets/AddressableExtensions.h"
#include "engine/ui/Rectangle.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::UI::Thumbnails {

// Shows a picture that is loaded through the game's queue. It holds the picture until another one replaces it
// or Dismiss is called. Each load cancels an earlier one.
template <class T>
class AThumbnailController : public Engine::Component {
public:
    using Asset = AddressableExtras::AddressableAsset<T>;

    // The colour of the target while it shows a picture.
    Engine::Color _loadedColor = Engine::Color::White;
    // Shown if a load fails.
    Engine::Ref<T> _errorImage;

    const Engine::Color& LoadedColor() const { return _loadedColor; }

    void SetLoadedColor(const Engine::Color& color) { _loadedColor = color; }

    // The object's rectangle, or none if the object is not on a canvas.
    Engine::Handle<Engine::Rectangle> RectTransform() const {
        return Engine::Handle<Engine::Component>(Transform()).As<Engine::Rectangle>();
    }

    // Shows an empty target in this colour. A load that is running still shows its picture when it ends.
    Engine::Task<> LoadBlankThumbnail(Engine::Color color, bool preserveAspect) {
        Target()->SetEnabled(true);
        SetPicture(nullptr);
        SetPreservesAspect(preserveAspect);
        SetColor(color);
        _currentAsset.reset();
        co_await Engine::NextFrame();
    }

    // The task completes when the picture is shown, and fails or is cancelled with the load.
    Engine::Task<> LoadThumbnail(std::optional<Asset> asset) {
        if (IsShown(asset))
            co_return;
        _cancellation.Cancel();
        _cancellation = Engine::CancellationSource();
        const Engine::CancellationToken cancellationToken = _cancellation.Token();
        _currentAsset = asset;
        SetPicture(nullptr);
        ReleaseOldOperationHandles();
        SetColor(Engine::Color::Clear);

        Engine::Ref<T> picture = _errorImage;
        std::exception_ptr failure;
        try {
            const auto loaded = co_await AddressableExtras::AddressableExtensions::Load(
                *_queue, this, asset.value_or(Asset()), cancellationToken);
            _operationHandles.push_back(loaded);
            picture = loaded.Value();
        } catch (...) {
            failure = std::current_exception();
        }
        // Throws if a newer load has begun or this component was destroyed.
        cancellationToken.ThrowIfCancelled();
        SetPicture(picture);
        SetColor(_loadedColor);
        _currentAsset = asset;
        if (failure)
            std::rethrow_exception(failure);
    }

    void ResetImage() {
        SetPicture(nullptr);
        _currentAsset.reset();
    }

    void ReleaseOldOperationHandles() {
        for (const auto& loaded : std::exchange(_operationHandles, {}))
            loaded.Dispose();
    }

    // Empties the target and releases what it showed.
    void Dismiss() {
        ResetImage();
        ReleaseOldOperationHandles();
    }

    void OnCreated() override {
        _queue = Utils::ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
    }

    void OnDestroyed() override {
        _cancellation.Cancel();
        if (Target())
            ResetImage();
        ReleaseOldOperationHandles();
    }

protected:
    // Whether there is nothing to load: no asset, or the one that is shown already.
    virtual bool IsShown(const std::optional<Asset>& asset) const { return !asset || asset == _currentAsset; }

private:
    // The component that shows the picture.
    virtual Engine::Handle<Engine::Component> Target() const = 0;
    virtual void SetPicture(Engine::Ref<T> picture) = 0;
    virtual void SetColor(const Engine::Color& color) = 0;

    virtual void SetPreservesAspect(bool) {}

    std::vector<AddressableExtras::LoadedAsset<T>> _operationHandles;
    Engine::Handle<AddressableExtras::AddressableLoadQueue> _queue;
    Engine::CancellationSource _cancellation;
    // The asset that the target shows, or is going to show.
    std::optional<Asset> _currentAsset;
};

}
