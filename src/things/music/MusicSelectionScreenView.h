#pragma once

#include "things/music/MusicCells.h"
#include "ui/screenflow/AControlledScreen.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

// The list of music for a house or a vehicle.
class MusicSelectionScreenView final : public ScreenFlow::AControlledScreen {
public:
    using Cell = TrackCell;

    Engine::Handle<MusicDynamicScrollView> _scrollView;
    Engine::Handle<CurrentMusicCellView> _currentMusicCell;
    Engine::Handle<Tools::TweenButton> _openCloseButton;
    // Which sounds of the catalogue are listed.
    Engine::Handle<TagSystem::TagFilter> _tagFilter;

    Engine::EventPort<void(const Cell&)>& ItemSelected() { return _itemSelected; }

    Engine::EventPort<void()>& CloseScreen() { return _openCloseButton->OnClick(); }

    void Initialize(std::vector<Cell> items) { _scrollView->Generate(std::move(items)); }

    void RefreshItemList() { _scrollView->RefreshAll(); }

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

private:
    void OnItemSelected(MusicCellView&, const Cell& cell) { _itemSelected.Raise(cell); }

    Engine::Event<void(const Cell&)> _itemSelected;
};

}
