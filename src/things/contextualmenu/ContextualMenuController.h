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

// Shows the menus of the local player's house and vehicle. Each is visible while the player has that
// property, and at most one is expanded. The menus stay usable on the picker screens that they open, so that
// the player can switch between them.
class ContextualMenuController final : public Engine::Component {
public:
    // One menu for each ContextMenuType.
    std::vector<Engine::Handle<ContextMenuController>> _menus;
    // The group that contains all menus.
    Engine::Handle<Engine::CanvasGroup> _group;

    void OnStarted() override;
    void OnFrame() override;

private:
    using EntityId = Entities::EntityId;
    using PlayerRef = Engine::Ref<Player::APlayerController>;

    // The state of one menu and its property.
    struct Property {
        Engine::Handle<ContextMenuController> Menu;
        // The player's house or vehicle, or none.
        std::optional<EntityId> Entity;
        // Whether the menu is contracting because the property was removed.
        bool IsHiding = false;
        // The second click would take back what the first one did.
        Engine::DoubleClick LockClicks;
    };

    Property& PropertyOf(ContextMenuType type) { return _properties[static_cast<std::size_t>(type)]; }

    bool IsHudOpen() const;

    // --- Ownership ---

    void SubscribeToOwnership(ContextMenuType type, Entities::APropertyService::OwnershipEvent& added,
        Entities::APropertyService::OwnershipEvent& removed);
    bool IsLocalPlayer(const EntityId& owner) const;
    Engine::Task<> OnAdded(ContextMenuType type, EntityId thing);
    void OnRemoved(ContextMenuType type);
    void OnPlayerAdded(const PlayerRef& player);
    void OnPlayerRemoved(const PlayerRef& player);
    // Shows the contracted menu for property that the player already has.
    void ShowContracted(ContextMenuType type, const Entities::APropertyService::ByPlayer& owned);
    void SetProperty(ContextMenuType type, const EntityId& thing);
    void ShowLock(ContextMenuType type);
    void OnExpanded(ContextMenuType type);

    // --- Actions of the menus ---

    void ChangeLock(ContextMenuType type);
    void OnOpenMusicTab(ContextMenuType type);
    void OnOpenColorTab(ContextMenuType type);
    void OnDestroyVehicle();
    void OnDestroyHouse();
    void DestroyHouse();
    void TeleportToHouse();

    // Opens a picker screen in place of the one that is open.
    void OpenPicker(ContextMenuType type, const char* key, const ScreenFlow::ScreenArguments& args);
    bool IsPickerOpen() const;
    void ClosePicker();

    void OnPickerClosed() { _currentSelected.reset(); }

    std::array<Property, 2> _properties;
    Engine::Handle<House::HouseService> _houseService;
    Engine::Handle<Vehicle::VehicleService> _vehicleService;
    Engine::Handle<Player::PlayerService> _playerService;
    Engine::Handle<Main::ScreenRegistry> _screenRegistry;
    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    Engine::Handle<Entities::EntitySystem> _entitySystem;
    // The property whose picker was opened here, until the picker reports that it was closed.
    std::optional<ContextMenuType> _currentSelected;
};

}
