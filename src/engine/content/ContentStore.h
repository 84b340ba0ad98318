#pragma once

#include "engine/content/ContentKey.h"
#include "engine/scene/Scene.h"
#include "engine/values/TypeName.h"

#include <unordered_map>

namespace Engine {

// What a load holds, from the moment it starts. Copies stand for the same load. It is let go of by Release
// alone, never by going out of scope, so a caller that keeps the content for good may drop this.
class ContentHandle {
public:
    ContentHandle() = default;

    explicit ContentHandle(std::function<void()> release)
        : _release(std::make_shared<std::function<void()>>(std::move(release))) {}

    // Lets go of what was loaded; of a load that still runs, as soon as it has ended. Only the first call on
    // any of the copies does something.
    void Release() const;

private:
    std::shared_ptr<std::function<void()>> _release;
};

template <class T>
struct Loading {
    ContentHandle Handle;
    Task<T> Result;
};

// Loads content by key: Part<ContentStore>(). What several callers load is there once, until all of them have
// released it.
class ContentStore {
public:
    // Makes content known under a text.
    void Register(std::string name, ContentKey key) { _entries->Known[std::move(name)] = std::move(key); }

    // Loads an asset or a template; for a class of component, gives the one on the template's root, or none
    // if that has none. Fails with KeyNotFoundError if the key names nothing of this type.
    template <class T>
    Loading<Ref<T>> Load(const ContentKey& key) {
        const auto [handle, loaded] = LoadObject(key);
        return {handle, Typed<T>(loaded, key)};
    }

    // Loads a template and puts a copy of it into the world. Releasing destroys the copy.
    Loading<Handle<SceneNode>> Instantiate(const ContentKey& key, const Placement& placement = {});

    // Loads a scene that is registered with Scenes. Releasing unloads it.
    Loading<Handle<Scene>> LoadScene(const ContentKey& key, SceneMode mode = SceneMode::Single);

    // The built-in resource at a path, which lives as long as someone refers to it; none if there is nothing
    // of this type.
    template <class T>
    Ref<T> LoadResourceNow(const std::string& path) {
        try {
            return Cast<T>(MakeNow(path), path);
        } catch (const KeyNotFoundError&) {
            return nullptr;
        }
    }

    // The same without holding up a frame.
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
        std::map<std::string, ContentKey, std::less<>> Known;
        std::unordered_map<ContentKey, std::shared_ptr<Entry>> Loaded;
    };

    // The key that a text stands for, or the key itself.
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
