#pragma once

#include "engine/ui/CanvasGroup.h"
#include "store/cells/ItemCellView.h"
#include "things/houses/HouseSelectionParams.h"
#include "ui/components/CooldownView.h"
#include "ui/screenflow/AControlledScreen.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

enum class HouseSelectionState : int {
    NoHouse, // no plot to build on either, so there is nothing to choose
    HasHouse,
    Selection // the player has no house and chooses one for a plot
};

// The list of houses from which the player chooses his own. Its argument is HouseSelectionParams or none.
class HouseSelectionScreenView final : public ScreenFlow::AControlledScreen {
public:
    using Cell = Engine::Ref<ItemSystem::ItemCellData>;

    Engine::Handle<ItemSystem::ItemScrollView> _scrollView;
    Engine::Handle<Tools::TweenButton> _openCloseButton;
    Engine::Handle<Engine::SceneNode> _emptyState;
    Engine::Handle<Engine::SceneNode> _selectionState;
    // Leads to the screen that shows the plots.
    Engine::Handle<Tools::TweenButton> _terrainSelection;
    Engine::Handle<UI::CooldownView> _cooldown;
    // Faded during the cooldown.
    Engine::Handle<Engine::CanvasGroup> _cooldownFeedback;
    Engine::Handle<Tools::TweenButton> _constructButton;

    // --- Events ---

    Engine::EventPort<void(const Cell&)>& HouseSelected() { return _houseSelected; }

    Engine::EventPort<void()>& CloseScreen() { return _openCloseButton->OnClick(); }

    Engine::EventPort<void()>& GoToTerrainSelection() { return _terrainSelection->OnClick(); }

    Engine::EventPort<void()>& Construct() { return _constructButton->OnClick(); }

    // Raised by OnStarted, which runs after Show.
    Engine::EventPort<void()>& ViewStarted() { return _viewStarted; }

    // --- Display ---

    void Initialize(std::vector<Cell> items, HouseSelectionState state);
    // Marks the cell as selected or not, if it is in sight.
    void ShowSelected(const Cell& cell, bool isSelected) const;
    void SetOnCooldown() const;
    void UpdateCooldown(std::string text) const;
    void SetReady() const;
    void SetConstructionButtonState(bool isInteractable) const;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

    void OnStarted() override { _viewStarted.Raise(); }

private:
    void OnHouseSelected(ItemSystem::ItemCellView&, const Cell& cell) { _houseSelected.Raise(cell); }

    Engine::Event<void(const Cell&)> _houseSelected;
    Engine::Event<void()> _viewStarted;
};

}
