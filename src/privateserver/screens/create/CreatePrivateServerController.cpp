/*
 * Sends the name the player entered to the game server and reacts to the answer. CreateServer
 * starts a task tied to the life of the view; the task makes the request under the waiting popup,
 * reports the new server, opens the popup for managing it and closes this one. After a refusal or
 * another failure this popup stays open.
 */
#include "privateserver/screens/create/CreatePrivateServerController.h"

#include "net/server/ResponseException.h"
#include "privateserver/PrivateServerUtils.h"
#include "privateserver/screens/PrivateServerScreenBehavior.h"
#include "privateserver/screens/Waiting.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

using namespace Engine;
using Service::PrivateServerUtils;
using Service::Data::PrivateServerData;
using Utils::ServiceLocator;
using NameRefusal =
    Gameplay::Server::ResponseException<Gameplay::Server::Generated::ActivatePrivateServerResponse>;

CreatePrivateServerController::CreatePrivateServerController(
    ICreateServerScreenViewDelegate& viewDelegate, CreatePrivateServerPopupData popupData)
    : _viewDelegate(viewDelegate)
    , _createPrivateServerPopupData(std::move(popupData)) {
    viewDelegate.OnClose().Subscribe(this, &CreatePrivateServerController::Close);
}

void CreatePrivateServerController::Close() {
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->ClosePopup(
        _viewDelegate->PopupBase(), {}, ScreenFlow::WhenBusy::Enqueue);
}

void CreatePrivateServerController::CreateServer(std::string serverName) {
    if (!AreScreensChanging())
        AttachToken(CreateServerAsync(std::move(serverName)), _viewDelegate->GetTokenOnDestroy()).Forget();
}

Task<> CreatePrivateServerController::CreateServerAsync(std::string serverName) {
    const auto& onUpdated = _createPrivateServerPopupData.OnPrivateServerUpdated;
    try {
        const PrivateServerData server = co_await UnderWaitingPopup<PrivateServerData>([=] {
            return WithinTimeLimit(
                ServiceLocator::Get<Service::PrivateServerService>()->CreatePrivateServer(serverName));
        });
        // The server exists by now, so the callback comes before the test of the view: the opener
        // learns of it even if this popup is gone.
        if (onUpdated)
            onUpdated(server);
        if (!_viewDelegate)
            co_return;
        // The next popup gets the same callback, so later changes reach the same listener.
        PrivateServerScreenBehavior::ShowEditPrivateServerScreen({onUpdated});
        Close();
    } catch (const NameRefusal& refusal) {
        const auto reason = PrivateServerUtils::ToInvalidNameReason(refusal.Response().error());
        if (_viewDelegate)
            _viewDelegate->ShowInvalidNameError(PrivateServerUtils::ToLocalizedError(reason).Localize());
    } catch (...) {
        // Other failures, a timeout included, are logged without a message to the player.
        Log::Exception(std::current_exception());
    }
}

}
