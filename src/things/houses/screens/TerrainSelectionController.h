#pragma once

#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "things/houses/screens/TerrainSelectorScreen.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

// Leads the camera from plot to plot, and the player to the one that he likes. The screen holds it for as
// long as it is shown. There must be a plot.
class TerrainSelectionController final : public Engine::Counted, public Engine::IDisposable {
public:
    explicit TerrainSelectionController(TerrainSelectorScreen& view);

    // Gives back the camera and the HUD.
    void Dispose() override;

private:
    void GoToLeft() { GoBy(-1); }

    void GoToRight() { GoBy(1); }

    // Past the last plot comes the first one.
    void GoBy(int steps);
    void GoToTerrain();
    void Close();

    void ShowTerrain(int number);
    void TurnOffCamera() const;

    const Engine::Handle<TerrainSelectorScreen> _view;
    const Engine::Handle<HouseService> _houseService;
    int _currentTerrain = 0;
    // The plot with this number.
    Engine::Handle<LandPlot> _terrain;
};

}
