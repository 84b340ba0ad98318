#include "things/houses/screens/TerrainSelectionController.h"

#include "player/cameras/CameraService.h"
#include "player/hud/HUDService.h"
#include "player/players/PlayerService.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

using namespace Engine;
using CameraSystem::CameraService;
using Utils::ServiceLocator;

TerrainSelectionController::TerrainSelectionController(TerrainSelectorScreen& view)
    : _view(view)
    , _houseService(ServiceLocator::Get<HouseService>()) {
    view.GoLeft().Subscribe(this, &TerrainSelectionController::GoToLeft);
    view.GoRight().Subscribe(this, &TerrainSelectionController::GoToRight);
    view.GoToTerrain().Subscribe(this, &TerrainSelectionController::GoToTerrain);
    view.CloseScreen().Subscribe(this, &TerrainSelectionController::Close);
    GoBy(0);
    ServiceLocator::Get<HUD::HUDService>()->HideHUD();
}

void TerrainSelectionController::ShowTerrain(int number) {
    _currentTerrain = number;
    _terrain = _houseService->Terrains().at(static_cast<std::size_t>(number));
    if (!_terrain)
        return;
    _view->ChangeTerrain(_houseService->GetOwnerOfTerrain(_terrain->SlotId()), number);
    ServiceLocator::Get<CameraService>()->RequestCameraChange(*_terrain->Camera());
}

void TerrainSelectionController::GoBy(int steps) {
    const int count = static_cast<int>(_houseService->Terrains().size());
    if (count == 0)
        return;
    TurnOffCamera();
    ShowTerrain((_currentTerrain + steps + count) % count);
}

void TerrainSelectionController::TurnOffCamera() const {
    // Plots are destroyed together with their world.
    if (_terrain)
        ServiceLocator::Get<CameraService>()->TurnOffCamera(_terrain->Camera());
}

void TerrainSelectionController::GoToTerrain() {
    const auto players = ServiceLocator::Get<Player::PlayerService>();
    if (_terrain && players->TryGetLocalPlayer()) {
        const Transform& pivot = *_terrain->TeleportPivot();
        players->TeleportLocalPlayerToPosition(pivot.Position(), pivot.Forward());
    }
    Close();
}

void TerrainSelectionController::Close() {
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack();
}

void TerrainSelectionController::Dispose() {
    TurnOffCamera();
    ServiceLocator::Get<HUD::HUDService>()->ShowHUD();
}

}
