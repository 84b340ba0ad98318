#pragma once

#include "store/cells/ItemScreenModel.h"
#include "things/houses/HouseService.h"
#include "things/houses/screens/HouseSelectionScreenView.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

// Lets the player choose a house, and asks for it: on the plot from which he came, or else in the place of
// the house that he has. The screen holds it for as long as it is shown.
class HouseSelectionController final : public Engine::Counted, public Engine::IDisposable {
public:
    HouseSelectionController(HouseSelectionScreenView& view, HouseSelectionParams params);

    void Dispose() override { _source.Cancel(); }

private:
    using Cell = HouseSelectionScreenView::Cell;
    using HouseItem = ItemSystem::Houses::HouseItem;

    // The key of the screen that shows the plots.
    static constexpr const char* TERRAIN_SCREEN_TRIGGER = "TerrainScreen";

    static int CurrentHouse();

    void InitView();
    // What can be built here.
    std::vector<Cell> Choice() const;
    void HouseSelected(const Cell& cell);
    void OnPurchaseSuccess();
    void UpdateConstructionButton();

    void ConstructHouse();
    void AskForChange();
    Engine::Task<> ChangeHouseAsync();
    // None if nothing is selected.
    Engine::Ref<HouseItem> SelectedHouse() const;

    Engine::Task<> Cooldown();
    void Close();
    void GoToTerrainSelection();

    const Engine::Handle<HouseSelectionScreenView> _view;
    const HouseSelectionParams _params;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Handle<HouseService> _houseService;
    ItemSystem::ItemScreenModel<HouseItem> _model;
    const Engine::CancellationSource _source;
};

}
