#pragma once

#include "things/houses/screens/TerrainInfoView.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/AControlledScreen.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

// Shows the plots one by one, each through its own camera.
class TerrainSelectorScreen final : public ScreenFlow::AControlledScreen {
public:
    Engine::Handle<Tools::TweenButton> _goToLeftButton;
    Engine::Handle<Tools::TweenButton> _goToRightButton;
    Engine::Handle<Tools::TweenButton> _goToTerrainButton;
    Engine::Handle<Tools::TweenButton> _close;
    Engine::Handle<TerrainInfoView> _terrainInfoView;

    Engine::EventPort<void()>& GoLeft() { return _goToLeftButton->OnClick(); }

    Engine::EventPort<void()>& GoRight() { return _goToRightButton->OnClick(); }

    Engine::EventPort<void()>& GoToTerrain() { return _goToTerrainButton->OnClick(); }

    Engine::EventPort<void()>& CloseScreen() { return _close->OnClick(); }

    // Pass none as the owner of a free plot.
    void ChangeTerrain(const Engine::Ref<ProfileSystem::IUserProfile>& owner, int houseNumber) const {
        _terrainInfoView->SetOwnership(owner, houseNumber);
    }

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
};

}
