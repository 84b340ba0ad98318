#pragma once

#include "store/cells/ItemScreenModel.h"
#include "things/vehicles/screens/VehicleSelectionScreenView.h"
#include "things/vehicles/VehicleService.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle::Screens {

// Lets the player request a vehicle, or buy it first. The screen holds the controller while it is shown.
class VehicleSelectionController final : public Engine::Counted, public Engine::IDisposable {
public:
    // Seconds between two updates of the cooldown.
    static constexpr float TICK_RATE = 1;

    // Vehicles that match orderFilter come first.
    VehicleSelectionController(VehicleSelectionScreenView& view, UI::CooldownView& cooldownView,
        const Engine::Handle<TagSystem::TagFilter>& orderFilter);

    // Must be called in each frame.
    void Update();

    void Dispose() override;

private:
    using Cell = VehicleSelectionScreenView::Cell;

    // Shows the remaining cooldown.
    void Tick();

    void OnItemSelected(const Cell& cell) { ItemSelected(cell).Forget(); }

    Engine::Task<> ItemSelected(Cell cell);
    void OnPurchaseSuccess();

    void Close() { _sceneManager->MoveBack(); }

    const Engine::Handle<VehicleSelectionScreenView> _view;
    const Engine::Handle<UI::CooldownView> _cooldownView;
    const Engine::Handle<ScreenFlow::ScreenManager> _sceneManager;
    const Engine::Handle<VehicleService> _vehicleService;
    ItemSystem::ItemScreenModel<VehicleItem> _model{-1};
    double _currentTime = 0;
};

}
