#pragma once

#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "things/houses/screens/TerrainSelectorScreen.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

// Moves the camera from plot to plot, and teleports the player to the one that he chooses. The screen holds
// the controller while it is shown. The plots may be gone while the world changes.
class TerrainSelectionController final : public Engine::Counted, public Engine::IDisposable {
public:
    explicit TerrainSelectionController(TerrainSelectorScreen& view);

    // Restores the camera and the HUD.
    void Dispose() override;

private:
    void GoToLeft() { GoBy(-1); }

    void GoToRight() { GoBy(1); }

    // Wraps around at both ends of the list.
    void GoBy(int steps);
    void GoToTerrain();
    void Close();

    void ShowTerrain(int number);
    void TurnOffCamera() const;

    const Engine::Handle<TerrainSelectorScreen> _view;
    const Engine::Handle<HouseService> _houseService;
    int _currentTerrain = 0;
    // The plot with the number _currentTerrain.
    Engine::Handle<LandPlot> _terrain;
};

}
