#include "things/contextualmenu/ContextualMenuController.h"

#include "engine/tasks/Waits.h"
#include "player/players/PlayerService.h"
#include "things/colorpicker/ColorSelectionScreenController.h"
#include "things/houses/LandPlot.h"
#include "things/music/MusicSelectionController.h"
#include "ui/popups/Question.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/components/LockableComponent.h"

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

using namespace Engine;
using ColorPicker::ColorSelectionScreenController;
using Entities::APropertyService;
using Entities::Components::AudioSourceComponent;
using Entities::Components::LockableComponent;
using Localization::LocalizationKey;
using Music::MusicSelectionController;
using ScreenFlow::WhenBusy;
using Utils::ServiceLocator;
using enum ContextMenuType;

namespace {

constexpr const char* MusicScreen = "MusicScreen";
constexpr const char* ColorScreen = "ColorSelectionScreen";

}

void ContextualMenuController::OnStarted() {
    _screenRegistry = ServiceLocator::Get<Main::ScreenRegistry>();
    _screenManager = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    _entitySystem = ServiceLocator::Get<Entities::EntitySystem>();
    _playerService = ServiceLocator::Get<Player::PlayerService>();
    _houseService = ServiceLocator::Get<House::HouseService>();
    _vehicleService = ServiceLocator::Get<Vehicle::VehicleService>();

    for (const Handle<ContextMenuController>& menu : _menus) {
        const ContextMenuType type = menu->Type();
        PropertyOf(type).Menu = menu;
        menu->OnExpand().Subscribe(this, &ContextualMenuController::OnExpanded);
        menu->_lockToggle->OnSelect().Subscribe({this, [this, type](bool) { ChangeLock(type); }});
        menu->_musicButton->OnClick().Subscribe(this, [this, type] { OnOpenMusicTab(type); });
        menu->_colorButton->OnClick().Subscribe(this, [this, type] { OnOpenColorTab(type); });
        menu->Hide();
    }
    PropertyOf(Vehicle).Menu->_destroyButton->OnClick().Subscribe(
        this, &ContextualMenuController::OnDestroyVehicle);
    PropertyOf(House).Menu->_destroyButton->OnClick().Subscribe(
        this, &ContextualMenuController::OnDestroyHouse);
    PropertyOf(House).Menu->_teleportButton->OnClick().Subscribe(
        this, &ContextualMenuController::TeleportToHouse);

    SubscribeToOwnership(House, _houseService->HouseAdded(), _houseService->HouseRemoved());
    SubscribeToOwnership(Vehicle, _vehicleService->VehicleAdded(), _vehicleService->VehicleRemoved());
    _playerService->PlayerAdded().Subscribe(this, &ContextualMenuController::OnPlayerAdded);
    _playerService->PlayerRemoved().Subscribe(this, &ContextualMenuController::OnPlayerRemoved);
    if (const auto& player = _playerService->TryGetLocalPlayer())
        OnPlayerAdded(player);
}

void ContextualMenuController::OnFrame() {
    const bool isShown = (IsHudOpen() || IsPickerOpen()) && _screenManager->PopupStackCount() == 0;
    _group->SetAlpha(isShown ? 1 : 0);
    _group->SetTakesPointer(isShown);
}

// The player can hide the HUD, and the menus with it.
bool ContextualMenuController::IsHudOpen() const {
    const Handle<ScreenFlow::ScreenBase>& screen = _screenManager->CurrentScreenInstance();
    return _screenManager->CurrentScreenConfig() == _screenRegistry->MainHud() &&
           (!screen || CanvasGroup::AllowUseOf(screen->Node()));
}

// --- Ownership ---

void ContextualMenuController::SubscribeToOwnership(ContextMenuType type,
    APropertyService::OwnershipEvent& added, APropertyService::OwnershipEvent& removed) {
    added.Subscribe(this, [this, type](const EntityId& owner, const EntityId& thing) {
        if (IsLocalPlayer(owner))
            OnAdded(type, thing).Forget();
    });
    removed.Subscribe(this, [this, type](const EntityId& owner, const EntityId&) {
        if (IsLocalPlayer(owner))
            OnRemoved(type);
    });
}

bool ContextualMenuController::IsLocalPlayer(const EntityId& owner) const {
    const auto& player = _playerService->TryGetLocalPlayer();
    return player && player->Entity()->Id() == owner;
}

Task<> ContextualMenuController::OnAdded(ContextMenuType type, EntityId thing) {
    Property& property = PropertyOf(type);
    SetProperty(type, thing);
    if (property.IsHiding)
        co_await WaitUntilTask([&property] { return !property.IsHiding; }, LifeToken());
    if (property.Entity == thing)
        property.Menu->Expand();
}

void ContextualMenuController::OnRemoved(ContextMenuType type) {
    Property& property = PropertyOf(type);
    property.Entity.reset();
    if (!property.Menu->IsExpanded()) {
        property.Menu->Hide();
        return;
    }
    property.IsHiding = true;
    property.Menu->Contract({this, [&property] {
                                 property.IsHiding = false;
                                 property.Menu->Hide();
                             }});
}

// The server may announce the player's house and vehicle before his avatar.
void ContextualMenuController::OnPlayerAdded(const PlayerRef& player) {
    if (!IsLocalPlayer(player->Entity()->Id()))
        return;
    ShowContracted(House, _houseService->HouseByPlayer());
    ShowContracted(Vehicle, _vehicleService->VehicleByPlayer());
}

// When the player leaves the server, no event is raised for his house and vehicle.
void ContextualMenuController::OnPlayerRemoved(const PlayerRef& player) {
    if (!dynamic_cast<const Player::LocalPlayerController*>(player.Get()))
        return;
    OnRemoved(House);
    OnRemoved(Vehicle);
}

void ContextualMenuController::ShowContracted(ContextMenuType type, const APropertyService::ByPlayer& owned) {
    const EntityId* thing = owned.Find(_playerService->GetLocalPlayer()->Entity()->Id());
    if (!thing || PropertyOf(type).Entity)
        return;
    SetProperty(type, *thing);
    PropertyOf(type).Menu->Show();
}

void ContextualMenuController::SetProperty(ContextMenuType type, const EntityId& thing) {
    PropertyOf(type).Entity = thing;
    _entitySystem->Get(thing)->GetComponent<LockableComponent>()->LockChanged().Subscribe(
        this, [this, type](bool) { ShowLock(type); });
    ShowLock(type);
}

// The server decides about the lock; the toggle only shows it.
void ContextualMenuController::ShowLock(ContextMenuType type) {
    const Property& property = PropertyOf(type);
    if (!property.Entity)
        return;
    const auto lock = _entitySystem->Get(*property.Entity)->GetComponent<LockableComponent>();
    property.Menu->_lockToggle->SetToggle(lock->Lock(), true);
}

void ContextualMenuController::OnExpanded(ContextMenuType type) {
    PropertyOf(type == House ? Vehicle : House).Menu->Contract();
}

// --- Actions of the menus ---

void ContextualMenuController::ChangeLock(ContextMenuType type) {
    if (!PropertyOf(type).LockClicks.IsSecond()) {
        if (type == House && _houseService->LocalPlayerHasHouse())
            _houseService->LockHouse();
        else if (type == Vehicle && _vehicleService->LocalPlayerHasVehicle())
            _vehicleService->RequestLockCar();
    }
    ShowLock(type);
}

void ContextualMenuController::OnOpenMusicTab(ContextMenuType type) {
    // The menu can still be tapped while it contracts after the property is gone.
    const std::optional<EntityId> thing = PropertyOf(type).Entity;
    if (!thing)
        return;
    const int track = _entitySystem->Get(*thing)->GetComponent<AudioSourceComponent>()->AudioId();
    OpenPicker(type, MusicScreen,
        MusicSelectionController::Args{*thing, track, {this, &ContextualMenuController::OnPickerClosed}});
}

void ContextualMenuController::OnOpenColorTab(ContextMenuType type) {
    const std::optional<EntityId> thing = PropertyOf(type).Entity;
    if (!thing)
        return;
    const LocalizationKey title = type == House
                                      ? LocalizationKey("ColorSelectionHouseTitle", "Color of House")
                                      : LocalizationKey("ColorSelectionVehicleTitle", "Color of Vehicle");
    OpenPicker(type, ColorScreen,
        ColorSelectionScreenController::Args{
            type, title, *thing, {this, &ContextualMenuController::OnPickerClosed}});
}

void ContextualMenuController::OnDestroyVehicle() {
    ClosePicker();
    if (_vehicleService->LocalPlayerHasVehicle())
        _vehicleService->RequestDestroy();
}

void ContextualMenuController::OnDestroyHouse() {
    const auto text = [](const char* key) { return LocalizationKey(key, "").Localize(); };
    const auto question = Make<UI::Question>();
    question->Show(
        {text("HousesScreenDestroyConfirmationTitle"), text("HousesScreenDestroyConfirmationDescription"),
            {text("HousesScreenDestroyConfirmationButton"),
                question->Answer({this, &ContextualMenuController::DestroyHouse})},
            {}, question->Answer()});
}

void ContextualMenuController::DestroyHouse() {
    ClosePicker();
    // The house may be gone by the time the player confirms.
    if (_houseService->LocalPlayerHasHouse())
        _houseService->DestroyHouse();
}

void ContextualMenuController::TeleportToHouse() {
    const Handle<House::LandPlot> plot = _houseService->LocalPlayerHasHouse()
                                             ? _houseService->GetLocalUserTerrain()
                                             : Handle<House::LandPlot>();
    if (!plot)
        return;
    const Engine::Transform& place = *plot->TeleportPivot();
    _playerService->TeleportLocalPlayerToPosition(place.Position(), place.Forward());
}

// --- The pickers ---

void ContextualMenuController::OpenPicker(
    ContextMenuType type, const char* key, const ScreenFlow::ScreenArguments& args) {
    ClosePicker();
    _currentSelected = type;
    _screenManager->SendTrigger(_screenRegistry->GetScreenConfig(key), args, WhenBusy::Enqueue);
}

bool ContextualMenuController::IsPickerOpen() const {
    const auto current = _screenManager->CurrentScreenConfig();
    return current && (current == _screenRegistry->GetScreenConfig(MusicScreen) ||
                          current == _screenRegistry->GetScreenConfig(ColorScreen));
}

// The player may have closed the picker with the back key, which calls no CloseCallback.
void ContextualMenuController::ClosePicker() {
    if (_currentSelected && IsPickerOpen())
        _screenManager->MoveBack();
}

}
