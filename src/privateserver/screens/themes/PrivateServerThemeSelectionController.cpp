/*
 * Links the theme popup to its model. The constructor subscribes to the popup's events and then
 * fills its list. A chosen theme is sent under a waiting popup; success shows a message and closes
 * the popup, and failure leaves it open.
 */
#include "privateserver/screens/themes/PrivateServerThemeSelectionController.h"

#include "privateserver/PrivateServerUtils.h"
#include "privateserver/screens/themes/PrivateServerThemeSelectionPopup.h"
#include "privateserver/screens/Waiting.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::ThemeSelection {

using namespace Engine;
using Service::PrivateServerUtils;
using Response = PrivateServerThemeSelectionModel::Response;

PrivateServerThemeSelectionController::PrivateServerThemeSelectionController(
    PrivateServerThemeSelectionPopup& view, PrivateServerSettingsData settingsData, Callback<void()> close)
    : _model(Make<PrivateServerThemeSelectionModel>(std::move(settingsData)))
    , _view(view)
    , _onClose(std::move(close)) {
    view.OnCloseClicked().Subscribe(this, &PrivateServerThemeSelectionController::OnCloseScreen);
    view.OnThemeSelected().Subscribe(this, &PrivateServerThemeSelectionController::OnThemeSelected);
    view.Init(_model->GetThemes());
}

void PrivateServerThemeSelectionController::OnCloseScreen() {
    // The callback is optional, and it runs before the popup is asked to close.
    if (_onClose)
        _onClose();
    Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>()->ClosePopup(
        _view, {}, ScreenFlow::WhenBusy::Enqueue);
}

void PrivateServerThemeSelectionController::OnThemeSelected(
    const PrivateServerThemeSelectionCellData& theme) {
    // A choice made while screens are changing is dropped, not kept for later. The task is started
    // without being awaited, as an event handler can't wait for it.
    if (!AreScreensChanging())
        ChangeTheme(theme.Theme).Forget();
}

Task<> PrivateServerThemeSelectionController::ChangeTheme(Ref<PrivateServerThemeItem> theme) {
    const std::optional<Response> response = co_await UnderWaitingPopup<std::optional<Response>>(
        [=, this] { return _model->ChangeCurrentTheme(theme); });
    // None covers a missing connection, a missing response and an error status alike. The popup
    // stays open, so the player can choose again.
    if (!response) {
        PrivateServerUtils::ShowGenericErrorToast();
        co_return;
    }
    PrivateServerUtils::ShowThemeChangedSuccess();
    PrivateServerUtils::UpdateThemeChange();
    // Takes the same path as the close button, so the callback runs here as well.
    OnCloseScreen();
}

}
