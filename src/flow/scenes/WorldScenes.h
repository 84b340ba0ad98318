#pragma once

#include "assets/AddressableExtensions.h"
#include "engine/tasks/AsyncLock.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Quenlow::Zimbary::Gameplay::Main {

using ItemSystem::Theme::PrivateServerThemeItem;

// The scenes that make up the world: that of a room, and over it perhaps that of a theme, which dresses it.
// Whatever is asked for while one of them comes or goes waits for its turn.
class WorldScenes final : public Engine::Counted {
public:
    // What becomes of the old room's theme.
    enum class FormerTheme : bool { Goes, ComesBack };

    explicit WorldScenes(Engine::Handle<AddressableExtras::AddressableLoadQueue> queue)
        : _addressablesQueue(std::move(queue)) {}

    // Puts a room's scene in the place of the one before, and makes it the active one. The theme goes with
    // the old scene; if it is to come back, it does so afterwards, unless somebody chooses another one first.
    // Cancelling the token keeps back what has not begun.
    Engine::Task<> LoadRoom(AddressableExtras::AddressableScene scene,
        Engine::CancellationToken cancellationToken, FormerTheme formerTheme);

    // Dresses the world. Does nothing for what is no theme. Of several wishes that wait, only the last one
    // is fulfilled.
    Engine::Task<> LoadTheme(int id);

    Engine::Task<> UnloadAll();

    // The item of the theme that the world has; 0 for none.
    int CurrentTheme() const { return _currentTheme; }

    Engine::EventPort<void(const Engine::Ref<PrivateServerThemeItem>&)>& ThemeChangedEvent() {
        return _themeChangedEvent;
    }

private:
    using LoadedScene = AddressableExtras::LoadedScene;

    Engine::Task<LoadedScene> Load(AddressableExtras::AddressableScene scene);
    Engine::Task<> Unload(LoadedScene scene);
    Engine::Task<> UnloadTheme();

    const Engine::Handle<AddressableExtras::AddressableLoadQueue> _addressablesQueue;
    const Engine::Ref<Engine::AsyncLock> _lock = Engine::Make<Engine::AsyncLock>();
    std::optional<LoadedScene> _room;
    std::optional<LoadedScene> _currentThemeScene;
    int _currentTheme = 0;
    // The latest wish, since the room was last changed.
    int _wantedTheme = 0;
    Engine::Event<void(const Engine::Ref<PrivateServerThemeItem>&)> _themeChangedEvent;
};

}
