#include "boot/choosetheme/ChooseThemeController.h"

#include "engine/tasks/FailureOf.h"
#include "flow/GameController.h"
#include "foundation/analytics/events/AccountEvents.h"
#include "privateserver/PrivateServerUtils.h"
#include "session/connection/AccountStrategies.h"
#include "session/connection/ConnectionErrorHelper.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

using namespace Engine;
using namespace Vostra::VXCore::Analytics::DefaultEvents;
using Analytics::GameAnalyticsEvent::ChooseThemeFlow::ChooseServerEvent;
using ScreenFlow::WhenBusy;
using Utils::ServiceLocator;

ChooseThemeController::ChooseThemeController(ChooseThemeScreen& view, Args arguments)
    : _view(view)
    , _params(arguments)
    , _connectionController(ServiceLocator::Get<Connection::ConnectionController>())
    , _screenManager(ServiceLocator::Get<ScreenFlow::ScreenManager>())
    , _screenRegistry(ServiceLocator::Get<Main::ScreenRegistry>()) {
    view.ThemeSelected().Subscribe(this, &ChooseThemeController::ThemeSelected);
}

void ChooseThemeController::ThemeSelected(ServerThemeType type) {
    // Whoever has lost his session signs in again on the connection screen.
    if (!_params.isOnboarding && !_connectionController->Session()) {
        _screenManager->MoveBack({}, WhenBusy::Enqueue);
        return;
    }
    switch (type) {
    case ServerThemeType::Default:
        Make<ChooseServerEvent>(type, Main::GameController::DEFAULT_SERVER_ID)->Send();
        ConnectToDefaultServer();
        break;
    case ServerThemeType::Apocalyptic:
        Make<ChooseServerEvent>(type, Main::GameController::APOCALYPTIC_SERVER_ID)->Send();
        ConnectToActivityServer(Part<WorldSettings>().APOCALYPTIC_THEME_SERVER_ID);
        break;
    }
}

void ChooseThemeController::ConnectToDefaultServer() {
    if (_params.isOnboarding)
        NewPlayerDefault().Forget();
    else
        AllocateAndConnectPlayer().Forget();
}

void ChooseThemeController::ConnectToActivityServer(const std::string& id) {
    if (_params.isOnboarding)
        NewPlayerActivity(id).Forget();
    else
        JoinActivity(id).Forget();
}

Task<> ChooseThemeController::NewPlayerDefault() {
    try {
        co_await CreateAccount();
        if (!_isDisposed)
            co_await AllocateAndConnectPlayer();
    } catch (const CancelledError&) {
        // The player has signed out meanwhile.
    } catch (...) {
        Make<SignUpEvent>(false, AccountFailure::Reason::Unknown)->Send();
        Log::Exception(std::current_exception());
    }
}

Task<> ChooseThemeController::NewPlayerActivity(std::string id) {
    try {
        co_await CreateAccount();
        if (!_isDisposed)
            JoinActivity(id).Forget();
    } catch (const CancelledError&) {
        // The player has signed out meanwhile.
    } catch (...) {
        Make<SignUpEvent>(false, AccountFailure::Reason::Unknown)->Send();
        Log::Exception(std::current_exception());
    }
}

Task<> ChooseThemeController::JoinActivity(std::string id) {
    co_await PrivateServer::Service::PrivateServerUtils::AllocateAndConnectToServerAsync(id);
    if (!_connectionController->Connection() && _view)
        _view->EnableButtons();
}

Task<> ChooseThemeController::CreateAccount() {
    // The player has an account already if last time only the connection failed.
    if (_connectionController->Session())
        co_return;
    const std::exception_ptr failure = co_await FailureOf(
        _connectionController->CreateAccount(Make<Connection::AnonymousStrategy>(CONNECTION_ORIGIN)));
    if (!failure) {
        Make<SignUpEvent>(true, AccountFailure::Reason::None)->Send();
        co_return;
    }
    if (!_isDisposed) {
        _view->EnableButtons();
        Connection::ConnectionErrorHelper::HandleConnectionError(MessageOf(failure));
    }
    std::rethrow_exception(failure);
}

Task<> ChooseThemeController::AllocateAndConnectPlayer() {
    _screenManager->SendTrigger(_screenRegistry->Loading(), {}, WhenBusy::Enqueue);
    co_await WaitWhile([screens = _screenManager] { return screens->IsTransiting(); });
    const Task<> connecting = _connectionController->AllocateAndConnectPlayer({});
    const std::exception_ptr failure = co_await FailureOf(connecting);
    if (!failure)
        co_return;
    // The player may be connecting to the other world instead, or have signed out. The request is queued, as
    // an error popup may be opening.
    if (!connecting.IsCancelled() && !_connectionController->Connection())
        _screenManager->MoveBack({}, WhenBusy::Enqueue);
    std::rethrow_exception(failure);
}

}
