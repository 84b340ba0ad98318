#include "flow/scenes/WorldScenes.h"

#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Main {

using namespace Engine;
using AddressableExtras::AddressableExtensions;
using AddressableExtras::AddressableScene;

namespace {

// Releases a lock at the end of its scope. The lock must have been entered.
class LockScope {
public:
    explicit LockScope(Ref<AsyncLock> lock)
        : _lock(std::move(lock)) {}

    LockScope(const LockScope&) = delete;
    LockScope& operator=(const LockScope&) = delete;

    ~LockScope() { _lock->Release(); }

private:
    const Ref<AsyncLock> _lock;
};

}

Task<> WorldScenes::LoadRoom(
    AddressableScene scene, CancellationToken cancellationToken, FormerTheme formerTheme) {
    const int theme = std::exchange(_requestedTheme, 0);
    co_await _lock->Enter(cancellationToken);
    const LockScope scope(_lock);
    if (_room) {
        co_await Unload(*std::exchange(_room, {}));
        co_await UnloadTheme();
        co_await NextFrame();
        cancellationToken.ThrowIfCancelled();
    }
    // The things of a room that comes too late would take the places of the next one's.
    _room = co_await Load(scene, cancellationToken);
    co_await NextFrame();
    Part<Scenes>().SetActive(*_room->Scene());
    if (formerTheme == FormerTheme::Restore && _requestedTheme == 0)
        LoadTheme(theme).Forget();
}

Task<> WorldScenes::LoadTheme(int id) {
    const auto item =
        Utils::ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem<PrivateServerThemeItem>(id);
    if (!item)
        co_return;
    _requestedTheme = id;
    co_await _lock->Enter();
    const LockScope scope(_lock);
    if (id == _currentTheme || id != _requestedTheme)
        co_return;
    co_await UnloadTheme();
    if (item->Scene.IsRuntimeKeyValid())
        _currentThemeScene = co_await Load(item->Scene, {});
    _currentTheme = id;
    _themeChangedEvent.Raise(item);
}

Task<> WorldScenes::UnloadAll() {
    _requestedTheme = 0;
    co_await _lock->Enter();
    const LockScope scope(_lock);
    if (_room)
        co_await Unload(*std::exchange(_room, {}));
    co_await UnloadTheme();
}

Task<> WorldScenes::UnloadTheme() {
    _currentTheme = 0;
    if (_currentThemeScene)
        co_await Unload(*std::exchange(_currentThemeScene, {}));
}

Task<WorldScenes::LoadedScene> WorldScenes::Load(
    AddressableScene scene, CancellationToken cancellationToken) {
    return AddressableExtensions::LoadScene(
        *_addressablesQueue, this, scene, SceneMode::Additive, std::move(cancellationToken));
}

Task<> WorldScenes::Unload(LoadedScene scene) {
    return AddressableExtensions::UnloadScene(*_addressablesQueue, this, scene);
}

}
