/*
 * Leads from a click on the exit button through a popup to a connection with another server. The
 * popup receives ExitServer as its callback, which starts the connection coroutine without waiting
 * for it. The flag _isLeaving spans the whole attempt, so that only one runs at a time.
 */
#include "privateserver/PrivateServerScreenAccessHUDController.h"

#include "engine/tasks/FailureOf.h"
#include "privateserver/PrivateServerUtils.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;
using Connection::ConnectionController;
using ScreenFlow::WhenBusy;
using Utils::ServiceLocator;

void PrivateServerScreenAccessHUDController::OnStarted() {
    _exitServer->OnClick().Subscribe(this, &PrivateServerScreenAccessHUDController::ExitServerClicked);
    _exitParent->SetActive(ServiceLocator::Get<ConnectionController>()->CurrentServerType() ==
                           Server::IServer::ServerType::PrivateServer);
}

void PrivateServerScreenAccessHUDController::ExitServerClicked() {
    PrivateServer::Service::PrivateServerUtils::ShowLeaveServerGenericPopup(
        {this, &PrivateServerScreenAccessHUDController::ExitServer});
}

void PrivateServerScreenAccessHUDController::ExitServer() {
    if (!std::exchange(_isLeaving, true))
        AllocateAndConnectPlayer().Forget();
}

Task<> PrivateServerScreenAccessHUDController::AllocateAndConnectPlayer() {
    const auto screens = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    const auto controller = ServiceLocator::Get<ConnectionController>();
    // Kept to find out after a failure whether the player is still on the server that he wanted to
    // leave.
    const ConnectionController::ConnectionRef left = controller->Connection();
    screens->SendTrigger(ServiceLocator::Get<Main::ScreenRegistry>()->Loading(), {}, WhenBusy::Enqueue);
    const std::exception_ptr failure = co_await FailureOf(controller->AllocateAndConnectPlayer({}));
    // FailureOf returns the exception instead of throwing it, so the flag is reset after a failure
    // too and the player can try again.
    _isLeaving = false;
    if (!failure)
        co_return;
    // If the old connection is lost as well, GameController leads to the connection screen.
    if (left && controller->Connection() == left)
        screens->MoveBack({}, WhenBusy::Enqueue);
    std::rethrow_exception(failure);
}

}
