/*
 * Fills a cell with a theme's texts, pictures and selection mark, and reports clicks together with
 * the theme's data.
 */
#include "privateserver/screens/themes/PrivateServerThemeSelectionCellView.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

void PrivateServerThemeSelectionCellView::OnCreated() {
    // The cell may get other data before the handlers end.
    _selectThemeButton->OnClick().Subscribe(
        this, [this] { _cellClicked.Raise(*this, PrivateServerThemeSelectionCellData(_data)); });
}

void PrivateServerThemeSelectionCellView::Init(const PrivateServerThemeSelectionCellData& item) {
    // Kept for the click handler, which raises the event with a copy of it.
    _data = item;
    _title->SetText(item.Theme->NameLocalizationKey().Localize());
    _description->SetText(item.Theme->DescriptionLocalizationKey().Localize());
    _thumbViewer->SetThumbs(item.Theme->ListOfThumbs);
    // Both cases are needed: if Init runs again with an unselected theme, the mark of the earlier
    // one has to go.
    if (item.IsSelected)
        _selectedAnimation->Play();
    else
        _selectedAnimation->Rewind();
}

}
