#pragma once

#include "engine/content/ContentKey.h"

namespace Quenlow::AddressableExtras {

// An authored reference to content of type T. If T is a component type, the content is a template whose root
// carries a T. The reference is built from the function that makes the content, so the compiler rejects
// content of another type.
template <class T>
class ComponentOrAssetReference {
    static constexpr bool IsComponent = std::is_base_of_v<Engine::Component, T>;

public:
    ComponentOrAssetReference() = default;

    ComponentOrAssetReference(Engine::BuildFunction build)
        requires(IsComponent || std::is_same_v<T, Engine::SceneNode>)
        : _key(build) {}

    template <std::derived_from<T> Asset>
    ComponentOrAssetReference(void (*build)(Asset&))
        : _key(build) {}

    // Content whose data is read on a worker thread; see the constructor of ContentKey with the same
    // parameters.
    template <class Data, std::derived_from<T> Asset>
    ComponentOrAssetReference(Data (*read)(), Engine::Ref<Asset> (*make)(Data))
        : _key(read, make) {}

    // Content that is registered under a name.
    ComponentOrAssetReference(const char* name)
        : _key(name) {}

    const Engine::ContentKey& RuntimeKey() const { return _key; }

    bool RuntimeKeyIsValid() const { return _key.IsValid(); }

    // Whether this could refer to the object: it has the type T or, if T is a component type, carries such a
    // component.
    bool ValidateAsset(const Engine::Object& object) const {
        if constexpr (IsComponent) {
            if (const auto* node = dynamic_cast<const Engine::SceneNode*>(&object))
                return static_cast<bool>(node->Get<T>());
        }
        return dynamic_cast<const T*>(&object);
    }

private:
    Engine::ContentKey _key;
};

// Names an asset to load: an authored reference, or a key that is known only at run time. The reference wins.
template <class T>
class AddressableAsset {
public:
    ComponentOrAssetReference<T> _reference;
    Engine::ContentKey _runtimeOverrideKey;

    AddressableAsset() = default;

    template <class... From>
        requires(sizeof...(From) > 0 && std::is_constructible_v<ComponentOrAssetReference<T>, From...>)
    AddressableAsset(From... from)
        : _reference(from...) {}

    const Engine::ContentKey& RuntimeKey() const {
        return IsRuntimeKeyValid() ? _reference.RuntimeKey() : _runtimeOverrideKey;
    }

    // Whether there is an authored reference. An override key does not count.
    bool IsRuntimeKeyValid() const { return _reference.RuntimeKeyIsValid(); }

    friend bool operator==(const AddressableAsset& a, const AddressableAsset& b) {
        return a.RuntimeKey() == b.RuntimeKey();
    }
};

}
