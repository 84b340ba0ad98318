/*
 * Forwards clicks on cells and on the close button as the popup's own events, which its controller
 * handles.
 */
#include "privateserver/screens/themes/PrivateServerThemeSelectionPopup.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

using namespace Engine;

void PrivateServerThemeSelectionPopup::OnCreated() {
    _scrollView->SubscribeToCells(
        &CellView::CellClicked, this, &PrivateServerThemeSelectionPopup::ThemeSelected);
    _closeButton->OnClick().Subscribe(this, [this] { _onCloseClicked.Raise(); });
}

Routine PrivateServerThemeSelectionPopup::Show(ScreenFlow::ScreenArguments args) {
    const Args& arguments = args.As<Args>();
    // The constructor subscribes to this popup and calls its Init, so the list is filled within
    // this line.
    _controller = Make<PrivateServerThemeSelectionController>(*this, arguments.Data, arguments.Close);
    co_return;
}

}
