#pragma once

#include "things/music/MusicCells.h"
#include "ui/screenflow/ScreenBase.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

class MusicSelectionController;

// The list of music for a house or a vehicle.
class MusicSelectionScreenView final : public ScreenFlow::ScreenBase {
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
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

    void OnDestroyed() override { EndController(); }

private:
    void EndController();

    void OnItemSelected(MusicCellView&, const Cell& cell) { _itemSelected.Raise(cell); }

    // While the screen is shown.
    Engine::Ref<MusicSelectionController> _controller;
    Engine::Event<void(const Cell&)> _itemSelected;
};

}
