#pragma once

#include "engine/content/ContentKey.h"
#include "engine/scene/Scene.h"
#include "engine/values/TypeName.h"

#include <unordered_map>

namespace Engine {

// Keeps loaded content in the store, from the start of the load until Release is called. Copies refer to the
// same load. Destroying a handle releases nothing, so a caller that needs the content for ever may drop the
// handle.
class ContentHandle {
public:
    ContentHandle() = default;

    explicit ContentHandle(std::function<void()> release)
        : _release(std::make_shared<std::function<void()>>(std::move(release))) {}

    // Releases the content, also while it is still being loaded. Only the first call on any of the copies has
    // an effect.
    void Release() const;

private:
    std::shared_ptr<std::function<void()>> _release;
};

template <class T>
struct Loading {
    ContentHandle Handle;
    Task<T> Result;
};

// Loads content by key: Part<ContentStore>(). Content that several callers load exists only once, until all
// of them have released it.
class ContentStore {
public:
    // Registers content under a name.
    void Register(std::string name, ContentKey key) {
        _entries->Registered[std::move(name)] = std::move(key);
    }

    // Loads an asset or a template; if T is a component class, gives the T on the template's root, or none if
    // there is none. Fails with KeyNotFoundError if the key names nothing of this type.
    template <class T>
    Loading<Ref<T>> Load(const ContentKey& key) {
        const auto [handle, loaded] = LoadObject(key);
        return {handle, Typed<T>(loaded, key)};
    }

    // Loads a template and makes a copy of it in the active scene or under the parent. Releasing destroys the
    // copy.
    Loading<Handle<SceneNode>> Instantiate(const ContentKey& key, const Placement& placement = {});

    // Loads a scene that is registered with Scenes. Releasing unloads it.
    Loading<Handle<Scene>> LoadScene(const ContentKey& key, SceneMode mode = SceneMode::Single);

    // The built-in resource at a path, or none if there is none of this type. It is not kept in the store,
    // but lives as long as references to it.
    template <class T>
    Ref<T> LoadResourceNow(const std::string& path) {
        try {
            return Cast<T>(MakeNow(path), path);
        } catch (const KeyNotFoundError&) {
            return nullptr;
        }
    }

    // Loads such a resource without blocking a frame.
    template <class T>
    static Task<Ref<T>> LoadResource(std::string path) {
        try {
            co_return Cast<T>(co_await MakeLater(Part<ContentStore>().Resolve(path)), path);
        } catch (const KeyNotFoundError&) {
            co_return nullptr;
        }
    }

private:
    struct Entry {
        Task<Ref<Object>> Loaded;
        int Holders = 0;
    };

    struct Entries {
        std::map<std::string, ContentKey, std::less<>> Registered;
        std::unordered_map<ContentKey, std::shared_ptr<Entry>> Loaded;
    };

    // The key that was registered under the name of this key, or the key itself.
    ContentKey Resolve(const ContentKey& key) const;
    Ref<Object> MakeNow(const ContentKey& key) const;
    static Task<Ref<Object>> MakeLater(ContentKey key);
    static Task<Handle<SceneNode>> CopyLater(ContentKey key, Placement placement, CancellationToken released);
    Loading<Ref<Object>> LoadObject(const ContentKey& key);

    [[noreturn]] static void ThrowNotFound(const ContentKey& key, const std::string& type);

    template <class T>
    static Ref<T> Cast(const Ref<Object>& object, const ContentKey& key) {
        if constexpr (std::is_base_of_v<Component, T>) {
            if (const auto* node = dynamic_cast<SceneNode*>(object.Get()))
                return Ref<T>(node->Get<T>().Get());
        } else if (auto* asset = dynamic_cast<T*>(object.Get())) {
            return Ref<T>(asset);
        }
        ThrowNotFound(key, ShortTypeName<T>());
    }

    template <class T>
    static Task<Ref<T>> Typed(Task<Ref<Object>> loaded, ContentKey key) {
        co_return Cast<T>(co_await loaded, key);
    }

    std::shared_ptr<Entries> _entries = std::make_shared<Entries>();
};

}
