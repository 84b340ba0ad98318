/*
 * Supplies the parts of waiting that need no template. UnderWaitingPopup uses the popup opened
 * here, and the search for the player's current server puts its own request under WithinTimeLimit.
 */
#include "privateserver/screens/Waiting.h"

#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/screenconfigs/ScreenRegistry.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen {

using namespace Engine;
using Service::PrivateServerService;
using Utils::ServiceLocator;

Task<Ref<IDisposable>> ShowWaitingPopup() {
    return Utils::Extensions::ScreenManagerExtensions::ShowControlledPopup(
        ServiceLocator::Get<ScreenFlow::ScreenManager>(),
        ServiceLocator::Get<Main::ScreenRegistry>()->Waiting());
}

bool AreScreensChanging() {
    return ServiceLocator::Get<ScreenFlow::ScreenManager>()->IsTransiting();
}

Task<std::optional<PrivateServerService::CurrentPrivateServerDetails>> FindCurrentServer() {
    if (ServiceLocator::Get<Connection::ConnectionController>()->CurrentServerType() !=
        Gameplay::Server::IServer::ServerType::PrivateServer)
        co_return std::nullopt;
    // Only a cancelled request, such as one that exceeds the time limit, counts as no server.
    // Other errors reach the caller and make EditPrivateServerModel::Initialize fail.
    try {
        co_return co_await WithinTimeLimit(
            ServiceLocator::Get<PrivateServerService>()->GetCurrentPrivateServerDetails());
    } catch (const CancelledError&) {
        co_return std::nullopt;
    }
}

}
