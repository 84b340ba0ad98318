#pragma once

#include "assets/AddressableExtensions.h"
#include "engine/tasks/AsyncLock.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Quenlow::Zimbary::Gameplay::Main {

using ItemSystem::Theme::PrivateServerThemeItem;

// Loads the scenes of the world: one for the room, and possibly one for its theme. Requests are carried out
// one after the other.
class WorldScenes final : public Engine::Counted {
public:
    // What happens to the theme when the room changes.
    enum class FormerTheme : bool { Discard, Restore };

    explicit WorldScenes(Engine::Handle<AddressableExtras::AddressableLoadQueue> queue)
        : _addressablesQueue(std::move(queue)) {}

    // Replaces the room's scene and makes the new one active. The theme is unloaded with the old scene. With
    // FormerTheme::Restore it is loaded again afterwards, unless another theme is requested first. Cancelling
    // the token skips the steps that have not begun.
    Engine::Task<> LoadRoom(AddressableExtras::AddressableScene scene,
        Engine::CancellationToken cancellationToken, FormerTheme formerTheme);

    // Loads a theme. Does nothing if the id belongs to no theme. Of several waiting requests, only the last
    // one is carried out.
    Engine::Task<> LoadTheme(int id);

    Engine::Task<> UnloadAll();

    // The id of the current theme's item; 0 for none.
    int CurrentTheme() const { return _currentTheme; }

    Engine::EventPort<void(const Engine::Ref<PrivateServerThemeItem>&)>& ThemeChangedEvent() {
        return _themeChangedEvent;
    }

private:
    using LoadedScene = AddressableExtras::LoadedScene;

    Engine::Task<LoadedScene> Load(
        AddressableExtras::AddressableScene scene, Engine::CancellationToken cancellationToken);
    Engine::Task<> Unload(LoadedScene scene);
    Engine::Task<> UnloadTheme();

    const Engine::Handle<AddressableExtras::AddressableLoadQueue> _addressablesQueue;
    const Engine::Ref<Engine::AsyncLock> _lock = Engine::Make<Engine::AsyncLock>();
    std::optional<LoadedScene> _room;
    std::optional<LoadedScene> _currentThemeScene;
    int _currentTheme = 0;
    // The theme requested last since the room was last changed.
    int _requestedTheme = 0;
    Engine::Event<void(const Engine::Ref<PrivateServerThemeItem>&)> _themeChangedEvent;
};

}
