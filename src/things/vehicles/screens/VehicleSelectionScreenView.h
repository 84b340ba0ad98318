/*
 * Declares a screen that holds the widgets of the vehicle list and offers its controller two
 * events, one for a chosen cell and one for closing. It makes no decisions itself; the controller
 * fills the list through Initialize.
 */
#pragma once

#include "store/cells/ItemCellView.h"
#include "ui/components/CooldownView.h"
#include "ui/screenflow/AControlledScreen.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::Vehicle::Screens {

// The list of vehicles from which the player chooses one.
class VehicleSelectionScreenView final : public ScreenFlow::AControlledScreen {
public:
    using Cell = Engine::Ref<ItemSystem::ItemCellData>;

    Engine::Handle<ItemSystem::ItemScrollView> _scrollView;
    Engine::Handle<Tools::TweenButton> _openCloseButton;
    Engine::Handle<UI::CooldownView> _cooldownView;
    // Vehicles that match this filter come first.
    Engine::Handle<TagSystem::TagFilter> _filter;

    Engine::EventPort<void(const Cell&)>& ItemSelected() { return _itemSelected; }

    // The button's click serves directly as the event, so _openCloseButton must be set before a
    // controller is made.
    Engine::EventPort<void()>& CloseScreen() { return _openCloseButton->OnClick(); }

    // Called when the controller is made and again after a purchase.
    void Initialize(std::vector<Cell> items) { _scrollView->Generate(std::move(items)); }

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;
    void OnFrame() override;

private:
    void OnItemSelected(ItemSystem::ItemCellView&, const Cell& cell) { _itemSelected.Raise(cell); }

    Engine::Event<void(const Cell&)> _itemSelected;
};

}
