#pragma once

#include "store/cells/ItemScreenModel.h"
#include "things/vehicles/screens/VehicleSelectionScreenView.h"
#include "things/vehicles/VehicleService.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle::Screens {

// Lets the player call a vehicle, or buy it first. The screen holds it for as long as it is shown.
class VehicleSelectionController final : public Engine::Counted, public Engine::IDisposable {
public:
    // In seconds, between two looks at the clock.
    static constexpr float TICK_RATE = 1;

    // Vehicles that pass the filter come first.
    VehicleSelectionController(VehicleSelectionScreenView& view, UI::CooldownView& cooldownView,
        const Engine::Handle<TagSystem::TagFilter>& orderFilter);

    // To be called in each frame.
    void Update();

    void Dispose() override;

private:
    using Cell = VehicleSelectionScreenView::Cell;

    // Shows how long the next vehicle has to wait.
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
