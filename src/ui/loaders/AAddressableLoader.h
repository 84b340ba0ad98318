#pragma once

#include "assets/AddressableExtensions.h"
#include "engine/core/Log.h"
#include "foundation/callbacks/LambdaDisposable.h"
#include "ui/loaders/AddressableQueueBinding.h"

namespace Quenlow::AddressableExtras::Loaders {

// Base of the loaders, whatever they load.
class InternalAddressableLoaderBase : public Engine::Component {};

// Loads an asset through the queue that the binding beside it gives, and puts it in place. It holds one asset
// at a time: loading another one releases the present one first, and the newest load wins.
template <class T>
class AAddressableLoader : public InternalAddressableLoaderBase {
public:
    // What was loaded, and how to release it.
    struct LoadedValue {
        Engine::Ref<T> Value;
        Engine::Ref<Engine::IDisposable> Disposable;
    };

    // For authored listeners, who hear of everything first.
    Engine::Event<void()> _started;
    Engine::Event<void()> _loaded;
    Engine::Event<void()> _failed;

    Engine::EventPort<void()>& Started() { return _onStarted; }

    Engine::EventPort<void(const Engine::Ref<T>&)>& Loaded() { return _onLoaded; }

    Engine::EventPort<void()>& Failed() { return _onFailed; }

    // Ends when the asset is in place, or when its failure has been dealt with.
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

    // Puts it in place; none takes away what is there.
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
