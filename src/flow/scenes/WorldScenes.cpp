#include "flow/scenes/WorldScenes.h"

#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Main {

using namespace Engine;
using AddressableExtras::AddressableExtensions;
using AddressableExtras::AddressableScene;

namespace {

// Gives the lock back at the end of the work that it was entered for.
class Turn {
public:
    explicit Turn(Ref<AsyncLock> lock)
        : _lock(std::move(lock)) {}

    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

    ~Turn() { _lock->Release(); }

private:
    const Ref<AsyncLock> _lock;
};

}

Task<> WorldScenes::LoadRoom(
    AddressableScene scene, CancellationToken cancellationToken, FormerTheme formerTheme) {
    const int theme = std::exchange(_wantedTheme, 0);
    co_await _lock->Enter(cancellationToken);
    const Turn turn(_lock);
    if (_room) {
        co_await Unload(*std::exchange(_room, {}));
        co_await UnloadTheme();
        co_await NextFrame();
        cancellationToken.ThrowIfCancelled();
    }
    _room = co_await Load(scene);
    co_await NextFrame();
    Part<Scenes>().SetActive(*_room->Scene());
    if (formerTheme == FormerTheme::ComesBack && _wantedTheme == 0)
        LoadTheme(theme).Forget();
}

Task<> WorldScenes::LoadTheme(int id) {
    const auto item =
        Utils::ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem<PrivateServerThemeItem>(id);
    if (!item)
        co_return;
    _wantedTheme = id;
    co_await _lock->Enter();
    const Turn turn(_lock);
    if (id == _currentTheme || id != _wantedTheme)
        co_return;
    co_await UnloadTheme();
    if (item->Scene.IsRuntimeKeyValid())
        _currentThemeScene = co_await Load(item->Scene);
    _currentTheme = id;
    _themeChangedEvent.Raise(item);
}

Task<> WorldScenes::UnloadAll() {
    _wantedTheme = 0;
    co_await _lock->Enter();
    const Turn turn(_lock);
    if (_room)
        co_await Unload(*std::exchange(_room, {}));
    co_await UnloadTheme();
}

Task<> WorldScenes::UnloadTheme() {
    _currentTheme = 0;
    if (_currentThemeScene)
        co_await Unload(*std::exchange(_currentThemeScene, {}));
}

Task<WorldScenes::LoadedScene> WorldScenes::Load(AddressableScene scene) {
    return AddressableExtensions::LoadScene(*_addressablesQueue, this, scene, SceneMode::Additive);
}

Task<> WorldScenes::Unload(LoadedScene scene) {
    return AddressableExtensions::UnloadScene(*_addressablesQueue, this, scene);
}

}
