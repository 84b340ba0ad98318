/*
 * Offers the themes as a list of cells and raises one event for a chosen theme and one for
 * closing. The popup decides nothing itself: Show creates the controller from the arguments, and
 * the controller subscribes to both events and supplies the cells.
 */
#pragma once

#include "privateserver/screens/themes/PrivateServerThemeSelectionCellView.h"
#include "privateserver/screens/themes/PrivateServerThemeSelectionController.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

// The popup in which the owner of a private server chooses its theme.
class PrivateServerThemeSelectionPopup final : public ScreenFlow::PopupBase {
public:
    using CellData = PrivateServerThemeSelectionCellData;

    // What Show expects in its arguments: the settings of the server whose theme is chosen, and a
    // callback that may be empty.
    struct Args {
        PrivateServerSettingsData Data;
        // Called when the popup closes, whether or not the theme has changed.
        Engine::Callback<void()> Close;

        // Compares Data and Close, so both types must support equality.
        friend bool operator==(const Args&, const Args&) = default;
    };

    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<PrivateServerThemeSelectionDynamicScrollView> _scrollView;

    // Shows these themes.
    void Init(std::vector<CellData> cells) { RegenerateCells(std::move(cells)); }

    // Replaces the whole list; the cells are moved on to the scroll view.
    void RegenerateCells(std::vector<CellData> cells) { _scrollView->Generate(std::move(cells)); }

    Engine::EventPort<void()>& OnCloseClicked() { return _onCloseClicked; }

    Engine::EventPort<void(const CellData&)>& OnThemeSelected() { return _onThemeSelected; }

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

private:
    using CellView = PrivateServerThemeSelectionCellView;

    // Drops the cell and passes on its data, so that subscribers don't depend on the cell's type.
    void ThemeSelected(CellView&, const CellData& data) { _onThemeSelected.Raise(data); }

    // Null until Show runs; each Show stores a new controller here.
    Engine::Ref<PrivateServerThemeSelectionController> _controller;
    Engine::Event<void()> _onCloseClicked;
    Engine::Event<void(const CellData&)> _onThemeSelected;
};

}
