/*
 * Connects the game to the accounts service and keeps the connection until the game ends. Run
 * registers the lobby, then tries to create the controller until that succeeds, and only then
 * starts the refresh task and makes the controller available. Steps that require the
 * ConnectionController therefore start with a controller that has been created. DisposeAsync takes
 * these things down again.
 */
#include "boot/steps/NetworkInitializer.h"

#include "boot/connection/AccountHelper.h"
#include "engine/tasks/Waits.h"
#include "flow/GameController.h"
#include "foundation/security/KeyManager.h"
#include "session/accounts/Hurlon.h"
#include "session/accounts/HurlonSettings.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "session/lobby/DirectConnectUriLobby.h"
#include "session/lobby/ExternalGravelwingLobby.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using namespace Engine;
using Connection::ConnectionController;
using Connection::Hurlon;
using Connection::ILobby;
using Utils::AutoDispose;

Task<AStep::RunResult> NetworkInitializer::Run(CancellationToken cancellation) {
    using Utils::KeyManager;
    const auto hurlon = Make<Hurlon>(KeyManager::GetApplicationId(KeyManager::ApplicationIds::ApplicationKey),
        KeyManager::GetApplicationId(KeyManager::ApplicationIds::ApplicationSecret), true,
        Part<HurlonAuthentication::Scripts::HurlonSettings>().BaseURL);
    // Comes before the wait, so the lobby can already be looked up while the controller is still
    // being created.
    RegisterLobby();
    const Ref<ConnectionController> controller = co_await CreateController(hurlon, cancellation);
    controller->StartRefreshTask().Forget();
    ServiceLocator::Add(controller);
    const auto signOutByLink = [controller = controller.Get()](const auto& event) {
        // Empty events and other kinds of links are ignored.
        if (!event || !std::holds_alternative<DeepLinks::DeepLinkSignOutEvent>(*event))
            return;
        // Once there are screens, the player is led back to the first one.
        if (ServiceLocator::TryGet<Main::GameController>())
            Connection::AccountHelper::SignOut().Forget();
        else
            controller->SignOut().Forget();
    };
    // The lookup relies on DeepLink being among the required types of this step.
    ServiceLocator::Get<DeepLinks::DeepLink>()->SubscribeToActivated({controller.Get(), signOutByLink});
    co_return Done();
}

void NetworkInitializer::RegisterLobby() {
    constexpr int TimeoutSeconds = 10;
    const auto configuration = Configuration::Settings::Get<Configuration::NetworkingConfiguration>();
    Ref<ILobby> lobby = Make<Connection::ExternalGravelwingLobby>(configuration->LobbyUrl(), TimeoutSeconds);
    // The external lobby is handed to the direct one before the variable is overwritten. So only
    // one ILobby gets registered: the direct one around the external one, or the external one
    // alone.
    if (configuration->CanConnectDirectly())
        lobby = Make<Connection::DirectConnectUriLobby>(std::nullopt, lobby);
    ServiceLocator::Add(lobby);
}

Task<Ref<ConnectionController>> NetworkInitializer::CreateController(
    Ref<Hurlon> hurlon, CancellationToken cancellation) {
    constexpr double SecondsBetweenAttempts = 1;
    // Each failure is logged and followed by a pause of one second, without a limit on the
    // attempts. The token is passed only to the pause, not to an attempt that is under way.
    while (true) {
        try {
            co_return co_await ConnectionController::Create(hurlon);
        } catch (...) {
            Log::Exception(std::current_exception());
        }
        // Stands after the handler because C++ doesn't allow co_await inside a catch block. An
        // exception from the pause also leaves the loop this way, instead of being logged and
        // retried.
        co_await Delay(SecondsBetweenAttempts, cancellation);
    }
}

Task<> NetworkInitializer::DisposeAsync() {
    const auto controller = ServiceLocator::Get<ConnectionController>();
    // The refresh task is stopped before the connection is closed, and the controller is removed
    // last because both calls need it.
    controller->StopRefreshTask();
    co_await controller->Disconnect();
    ServiceLocator::Remove<ILobby>(AutoDispose::Yes);
    ServiceLocator::Remove<ConnectionController>(AutoDispose::Yes);
}

}
