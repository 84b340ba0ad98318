#pragma once

#include "engine/ui/CanvasGroup.h"
#include "things/contextualmenu/ContextMenuController.h"
#include "things/houses/HouseService.h"
#include "things/vehicles/VehicleService.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class APlayerController;
class PlayerService;
}

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

// The menus of the local player's house and vehicle. Each is there while he has one, and only one at a time
// is folded out. They can also be used on the screens that they open, to change from one to the other.
class ContextualMenuController final : public Engine::Component {
public:
    // One for each type.
    std::vector<Engine::Handle<ContextMenuController>> _menus;
    // Has all menus below it.
    Engine::Handle<Engine::CanvasGroup> _group;

    void OnStarted() override;
    void OnFrame() override;

private:
    using EntityId = Entities::EntityId;
    using PlayerRef = Engine::Ref<Player::APlayerController>;

    // What the menus need to know of either kind of property.
    struct Property {
        Engine::Handle<ContextMenuController> Menu;
        // What the player has, or none.
        std::optional<EntityId> Entity;
        // Whether the menu folds in for good.
        bool IsLeaving = false;
    };

    Property& Of(ContextMenuType type) { return _properties[static_cast<std::size_t>(type)]; }

    // --- What the player has ---

    void Follow(ContextMenuType type, Entities::APropertyService::OwnershipEvent& added,
        Entities::APropertyService::OwnershipEvent& removed);
    bool IsLocalPlayer(const EntityId& owner) const;
    Engine::Task<> OnAdded(ContextMenuType type, EntityId thing);
    void OnRemoved(ContextMenuType type);
    void OnPlayerAdded(const PlayerRef& player);
    void OnPlayerRemoved(const PlayerRef& player);
    // Shows the menu of what he has already.
    void ShowContracted(ContextMenuType type, const Entities::APropertyService::ByPlayer& owned);
    void Take(ContextMenuType type, const EntityId& thing);
    void ShowLock(ContextMenuType type);
    void OnExpanded(ContextMenuType type);

    // --- What he does with it ---

    void ChangeLock(ContextMenuType type);
    void OnOpenMusicTab(ContextMenuType type);
    void OnOpenColorTab(ContextMenuType type);
    void OnDestroyVehicle();
    void OnDestroyHouse();
    void DestroyHouse();
    void TeleportToHouse();

    // Opens one of the pickers, in place of the one that is open.
    void OpenPicker(ContextMenuType type, const char* key, const ScreenFlow::ScreenArguments& args);
    bool IsPickerOpen() const;
    void LeavePicker();

    void OnPickerClosed() { _currentSelected.reset(); }

    std::array<Property, 2> _properties;
    Engine::Handle<House::HouseService> _houseService;
    Engine::Handle<Vehicle::VehicleService> _vehicleService;
    Engine::Handle<Player::PlayerService> _playerService;
    Engine::Handle<Main::ScreenRegistry> _screenRegistry;
    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    Engine::Handle<Entities::EntitySystem> _entitySystem;
    // Whose picker was opened here and has not told that it was closed.
    std::optional<ContextMenuType> _currentSelected;
};

}
