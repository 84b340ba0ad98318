#include "engine/content/ContentStore.h"

#include "engine/content/ContentMakers.h"

namespace Engine {

void ContentHandle::Release() const {
    if (_release && *_release)
        std::exchange(*_release, nullptr)();
}

ContentKey ContentStore::Resolve(const ContentKey& key) const {
    const auto known = _entries->Registered.find(key.Name());
    return known == _entries->Registered.end() ? key : known->second;
}

Ref<Object> ContentStore::MakeNow(const ContentKey& key) const {
    const ContentKey resolved = Resolve(key);
    if (!resolved._steps)
        ThrowNotFound(key, "content");
    const auto [read, make] = *resolved._steps;
    return make(resolved._functions, read ? read(resolved._functions).get() : nullptr);
}

Task<Ref<Object>> ContentStore::MakeLater(ContentKey key) {
    if (!key._steps) {
        if (const Ref<Object> made = co_await Part<ContentMakers>().Make(key.Name()))
            co_return made;
        ThrowNotFound(key, "content");
    }
    std::shared_ptr<void> data;
    if (key._steps->Read)
        data = co_await RunOnWorker([key] { return key._steps->Read(key._functions); });
    co_return key._steps->Make(key._functions, data.get());
}

Loading<Ref<Object>> ContentStore::LoadObject(const ContentKey& key) {
    const ContentKey resolved = Resolve(key);
    std::shared_ptr<Entry>& entry = _entries->Loaded[resolved];
    if (!entry || entry->Loaded.HasFailed())
        entry = std::make_shared<Entry>(MakeLater(resolved));
    ++entry->Holders;
    const auto release = [entry = entry, resolved, store = std::weak_ptr(_entries)] {
        const auto entries = store.lock();
        if (--entry->Holders > 0 || !entries)
            return;
        const auto found = entries->Loaded.find(resolved);
        // A failed load may have been replaced meanwhile.
        if (found != entries->Loaded.end() && found->second == entry)
            entries->Loaded.erase(found);
    };
    return {ContentHandle(release), entry->Loaded};
}

Task<Handle<SceneNode>> ContentStore::CopyLater(
    ContentKey key, Placement placement, CancellationToken released) {
    const Ref<SceneNode> original = Cast<SceneNode>(co_await MakeLater(key), key);
    released.ThrowIfCancelled();
    co_return Copy(*original, placement);
}

Loading<Handle<SceneNode>> ContentStore::Instantiate(const ContentKey& key, const Placement& placement) {
    const CancellationSource released;
    const Task<Handle<SceneNode>> copy = CopyLater(Resolve(key), placement, released.Token());
    const auto release = [released, copy] {
        released.Cancel();
        if (copy.HasSucceeded())
            Destroy(copy.Get());
    };
    return {ContentHandle(release), copy};
}

Loading<Handle<Scene>> ContentStore::LoadScene(const ContentKey& key, SceneMode mode) {
    const CancellationSource released;
    const Task<Handle<Scene>> scene = Engine::LoadScene(key.Name(), mode, released.Token());
    const auto release = [released, scene] {
        released.Cancel();
        if (scene.HasSucceeded())
            UnloadScene(scene.Get()).Forget();
    };
    return {ContentHandle(release), scene};
}

void ContentStore::ThrowNotFound(const ContentKey& key, const std::string& type) {
    throw KeyNotFoundError("There is no " + type + " under the key " + key.ToString() + ".");
}

}
