#pragma once

#include "assets/AddressableExtensions.h"
#include "engine/core/Log.h"
#include "foundation/callbacks/LambdaDisposable.h"
#include "ui/loaders/AddressableQueueBinding.h"

namespace Quenlow::AddressableExtras::Loaders {

// The common base of all loaders, for any type of asset.
class InternalAddressableLoaderBase : public Engine::Component {};

// Loads an asset through the queue of the AddressableQueueBinding on the same object, and assigns it to its
// target. It holds one asset at a time: each load cancels an earlier one and releases the current asset.
template <class T>
class AAddressableLoader : public InternalAddressableLoaderBase {
public:
    // The loaded asset, and the object that releases it.
    struct LoadedValue {
        Engine::Ref<T> Value;
        Engine::Ref<Engine::IDisposable> Disposable;
    };

    // The events for authored subscribers. Each is raised before its counterpart below.
    Engine::Event<void()> _started;
    Engine::Event<void()> _loaded;
    Engine::Event<void()> _failed;

    Engine::EventPort<void()>& Started() { return _onStarted; }

    Engine::EventPort<void(const Engine::Ref<T>&)>& Loaded() { return _onLoaded; }

    Engine::EventPort<void()>& Failed() { return _onFailed; }

    // The task completes when the asset is assigned, or when a failure has been reported.
    Engine::Task<> Load(AddressableAsset<T> asset) {
        _cancel.Cancel();
        _cancel = Engine::CancellationSource();
        const Engine::CancellationToken cancellationToken = _cancel.Token();
        try {
            DisposeCurrent();
            _started.Raise();
            _onStarted.Raise();
            const LoadedValue loaded = co_await Enqueue(_queueBinding->Queue(), asset, cancellationToken);
            _disposeCurrent = loaded.Disposable;
            SetValue(loaded.Value);
            _loaded.Raise();
            _onLoaded.Raise(loaded.Value);
        } catch (...) {
            if (cancellationToken.IsCancelled())
                co_return;
            Engine::Log::Exception(std::current_exception(), this);
            DisposeCurrent();
            _failed.Raise();
            _onFailed.Raise();
            SetValue(nullptr);
        }
    }

    void OnCreated() override { _queueBinding = this->template Get<AddressableQueueBinding>(); }

    void OnDestroyed() override {
        _cancel.Cancel();
        if (const auto queue = _queueBinding ? _queueBinding->Queue() : nullptr)
            queue->Remove(this);
        DisposeCurrent();
    }

protected:
    virtual Engine::Task<LoadedValue> Enqueue(Engine::Ref<AddressableLoadQueue> queue,
        AddressableAsset<T> asset, Engine::CancellationToken cancellationToken) {
        const LoadedAsset<T> loaded =
            co_await AddressableExtensions::Load<T>(*queue, this, asset, cancellationToken);
        co_return LoadedValue{loaded.Value(),
            Engine::Make<Zimbary::Gameplay::Utils::LambdaDisposable>([loaded] { loaded.Dispose(); })};
    }

    // Assigns the asset to the target. None removes the current one.
    virtual void SetValue(Engine::Ref<T> value) = 0;

private:
    void DisposeCurrent() {
        if (const auto disposable = std::exchange(_disposeCurrent, nullptr))
            disposable->Dispose();
    }

    Engine::CancellationSource _cancel;
    Engine::Handle<AddressableQueueBinding> _queueBinding;
    Engine::Ref<Engine::IDisposable> _disposeCurrent;
    Engine::Event<void()> _onStarted;
    Engine::Event<void(const Engine::Ref<T>&)> _onLoaded;
    Engine::Event<void()> _onFailed;
};

}
