/*
 * Shows one theme per cell and passes a click on its button to subscribers. Init stores the cell's
 * data and updates the widgets; OnCreated connects the button, so a click delivers whatever data
 * Init stored last.
 */
#pragma once

#include "engine/ui/Tween.h"
#include "engine/ui/UiText.h"
#include "privateserver/screens/themes/PrivateServerThemeSelectionModel.h"
#include "ui/components/MultiImageViewer.h"
#include "ui/lists/DynamicScrollView.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

// A theme with its pictures, and a button that chooses it.
class PrivateServerThemeSelectionCellView final
    : public Engine::UiComponent,
      public UI::IListingItem<PrivateServerThemeSelectionCellData> {
public:
    Engine::Handle<Engine::UiText> _title;
    Engine::Handle<Engine::UiText> _description;
    Engine::Handle<Tools::TweenButton> _selectThemeButton;
    Engine::Handle<UI::MultiImageViewer> _thumbViewer;
    // Marks the server's current theme.
    Engine::Handle<Engine::Tween> _selectedAnimation;

    // Handlers receive the cell and a copy of its data made at the click, so a handler that
    // refills the cell doesn't change the argument of the others.
    Engine::EventPort<void(PrivateServerThemeSelectionCellView&, const PrivateServerThemeSelectionCellData&)>&
    CellClicked() {
        return _cellClicked;
    }

    void Init(const PrivateServerThemeSelectionCellData& item) override;

    void OnCreated() override;

private:
    // Before the first Init its Theme is not set.
    PrivateServerThemeSelectionCellData _data;
    Engine::Event<void(PrivateServerThemeSelectionCellView&, const PrivateServerThemeSelectionCellData&)>
        _cellClicked;
};

// Gives the list template a named type for this cell and its data.
class PrivateServerThemeSelectionDynamicScrollView final
    : public UI::DynamicScrollView<PrivateServerThemeSelectionCellView, PrivateServerThemeSelectionCellData> {
};

}
