#pragma once

#include "assets/AddressableAsset.h"
#include "assets/requests/AAddressableRequest.h"

namespace Quenlow::AddressableExtras::Requests {

// A loaded asset, which belongs to the caller that received it. Copies share it: Dispose on any of them
// releases it, once. The destructor does not release it.
template <class T>
struct LoadedAsset {
    LoadedAsset() = default;

    LoadedAsset(Engine::ContentHandle handle, Engine::Ref<T> value)
        : _handle(std::move(handle))
        , _value(std::move(value)) {}

    // The asset. If T is a component type, this is the component on the template's root, or none if it has
    // none.
    const Engine::Ref<T>& Value() const { return _value; }

    void Dispose() const { _handle.Release(); }

private:
    Engine::ContentHandle _handle;
    Engine::Ref<T> _value;
};

template <class T>
class LoadAsset final : public AAddressableRequest<LoadedAsset<T>> {
public:
    LoadAsset(AddressableAsset<T> asset, Engine::CancellationToken cancellationToken)
        : AAddressableRequest<LoadedAsset<T>>(std::move(cancellationToken))
        , _asset(std::move(asset)) {}

private:
    Engine::Task<LoadedAsset<T>> Start() override {
        const auto loading = Engine::Part<Engine::ContentStore>().Load<T>(_asset.RuntimeKey());
        this->_handle = loading.Handle;
        co_return LoadedAsset<T>(loading.Handle, co_await loading.Result);
    }

    const AddressableAsset<T> _asset;
};

}
