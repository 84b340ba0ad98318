#include "privateserver/screens/themes/PrivateServerThemeSelectionPopup.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

using namespace Engine;

void PrivateServerThemeSelectionPopup::OnCreated() {
    _scrollView->OnCreateItem().Subscribe(this, &PrivateServerThemeSelectionPopup::CellCreated);
    _scrollView->OnRemoveItem().Subscribe(this, &PrivateServerThemeSelectionPopup::CellRemoved);
    _closeButton->OnClick().Subscribe(this, [this] { _onCloseClicked.Raise(); });
}

void PrivateServerThemeSelectionPopup::CellCreated(CellView& view, const CellData&) {
    view.CellClicked().Subscribe(this, &PrivateServerThemeSelectionPopup::ThemeSelected);
}

void PrivateServerThemeSelectionPopup::CellRemoved(CellView& view, const CellData&) {
    view.CellClicked().Unsubscribe(this, &PrivateServerThemeSelectionPopup::ThemeSelected);
}

Routine PrivateServerThemeSelectionPopup::Show(ScreenFlow::ScreenArguments args) {
    const Args& arguments = args.As<Args>();
    _controller = Make<PrivateServerThemeSelectionController>(*this, arguments.Data, arguments.Close);
    co_return;
}

}
