#pragma once

#include "store/cells/ItemScreenModel.h"
#include "things/houses/HouseService.h"
#include "things/houses/screens/HouseSelectionScreenView.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

// Lets the player choose a house and requests it, either on the plot at which he opened the screen or in
// place of his present house. The screen holds the controller while it is shown.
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
    // The cells of the houses that can be built here.
    std::vector<Cell> AvailableHouses() const;
    void HouseSelected(const Cell& cell);
    void OnPurchaseSuccess();
    void UpdateConstructionButton();

    void ConstructHouse();
    void RequestHouse(const HouseItem& house);
    void AskToReplace(Engine::Callback<void()> onAccepted);
    Engine::Task<> ChangeHouseAsync();
    void CloseAfterQuestion();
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
