/*
 * Runs the screen on which the player picks a vehicle. The constructor subscribes to the view,
 * fills the list and shows the cooldown, which Update then refreshes. A click either opens a
 * purchase offer or sends a spawn request, and a successful spawn closes the screen. Both answers
 * can arrive after the screen has gone, so _view is checked before it is used again.
 */
#include "things/vehicles/screens/VehicleSelectionController.h"

#include "engine/core/Clock.h"
#include "player/cameras/CameraService.h"
#include "store/screens/StoreHelper.h"
#include "ui/time/TimestampToTimeStringConverter.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle::Screens {

using namespace Engine;
using ScreenFlow::ScreenManager;
using Store::ContentPassStore::StoreHelper;
using Utils::ServiceLocator;
using Response = VehicleService::VehicleSpawnResponse;

namespace {

void ShowError(const char* key, const char* text) {
    ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
        ToastSystem::DefaultToastType::Error, {key, text});
}

}

VehicleSelectionController::VehicleSelectionController(VehicleSelectionScreenView& view,
    UI::CooldownView& cooldownView, const Handle<TagSystem::TagFilter>& orderFilter)
    : _view(view)
    , _cooldownView(cooldownView)
    , _sceneManager(ServiceLocator::Get<ScreenManager>())
    , _vehicleService(ServiceLocator::Get<VehicleService>()) {
    view.ItemSelected().Subscribe(this, &VehicleSelectionController::OnItemSelected);
    view.CloseScreen().Subscribe(this, &VehicleSelectionController::Close);
    std::vector<Cell> cells = _model.Items().Values();
    // A stable partition keeps the model's order within both groups: if B and D of A, B, C, D
    // match, the list becomes B, D, A, C.
    std::ranges::stable_partition(cells, [&](const Cell& cell) { return orderFilter->Match(*cell->Item); });
    view.Initialize(std::move(cells));
    // Shown before Tick, which hides it again if no cooldown is left. Tick itself never shows it.
    cooldownView.Show();
    Tick();
}

void VehicleSelectionController::Dispose() {
    // If the view is already gone, there is nothing to unsubscribe from.
    if (!_view)
        return;
    _view->ItemSelected().Unsubscribe(this, &VehicleSelectionController::OnItemSelected);
    _view->CloseScreen().Unsubscribe(this, &VehicleSelectionController::Close);
}

void VehicleSelectionController::Update() {
    // _currentTime holds the time of the last Tick.
    if (Clock::RealTime() - _currentTime <= TICK_RATE)
        return;
    _currentTime = Clock::RealTime();
    Tick();
}

void VehicleSelectionController::Tick() {
    using namespace Utils::Time;
    const float left = _vehicleService->VehicleCooldown();
    // The last second is not shown: 1.5 is still displayed, 1 hides the view.
    if (left > 1)
        _cooldownView->UpdateTime(TimestampToTimeStringConverter(left, TimeUnit::Second).ToString());
    else
        _cooldownView->Hide();
}

// The cell is taken by value because the coroutine outlives the event call that passed it; a
// reference could dangle after co_await.
Task<> VehicleSelectionController::ItemSelected(Cell cell) {
    if (!_model.CanEquipItem(*cell->Item)) {
        StoreHelper::ShowContextualHardCurrencyOfferPopup(StoreHelper::Origin::ItemClick,
            _model.GetOfferIdForItem(cell->Item->Id()),
            {this, &VehicleSelectionController::OnPurchaseSuccess});
        // Buying does not request the vehicle. OnPurchaseSuccess only refreshes the list, so the
        // player has to click again.
        co_return;
    }
    switch (co_await _vehicleService->RequestSpawn(Ref(dynamic_cast<VehicleItem*>(cell->Item.Get())))) {
    case Response::Success:
        // The vehicle appears before the player, who may be facing the camera.
        ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
        // The player may have left the screen while his old vehicle was being removed.
        if (_view && _sceneManager->CurrentScreenInstance() == _view)
            Close();
        break;
    case Response::InvalidArea:
        ShowError("ToastVehicleNotAllowedPlace", "Invalid Area");
        break;
    case Response::Cooldown:
        ShowError("ToastCooldownVehicle", "Wait to spawn again");
        break;
    }
}

void VehicleSelectionController::OnPurchaseSuccess() {
    // The screen may be closed by the time the server answers.
    if (!_view)
        return;
    // The cells are updated first, so that the list is built from the state after the purchase.
    _model.UpdateItemCellData();
    _view->Initialize(_model.Items().Values());
}

}
