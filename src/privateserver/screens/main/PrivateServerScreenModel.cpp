/*
 * Loads the player's joined servers, invitations and own server one after another and keeps them
 * as the lists that the tabs read. InitializeModel fills everything and sets its flag last.
 * Afterwards the model changes in small steps: an entry is removed by equality, or the joined list
 * alone is fetched again.
 */
#include "privateserver/screens/main/PrivateServerScreenModel.h"

#include "privateserver/screens/Waiting.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

using namespace Engine;
using Service::PrivateServerService;
using Service::Data::ActivityPublicationStatus;
using Utils::ServiceLocator;

namespace {

// Removes the first entry equal to the server; a server that is not in the list leaves it
// unchanged.
void RemoveFirst(PrivateServerScreenModel::Servers& servers, const Service::Data::PrivateServerData& server) {
    const auto found = std::ranges::find(servers, server);
    if (found != servers.end())
        servers.erase(found);
}

}

Task<> PrivateServerScreenModel::InitializeModel() {
    const auto service = ServiceLocator::Get<PrivateServerService>();
    // Must come before the sorting, because GetCurrentServerId reads this field.
    _currentPrivateServerDetails = co_await FindCurrentServer();
    Servers joined = co_await service->GetSubscribedServers();
    // The player's current server comes first, then those that are online, and among them the busiest.
    const auto rank = [here = GetCurrentServerId()](const PrivateServerData& server) {
        // Tuples compare field by field, so (false, true, 3) ranks above (false, false, 50).
        // Without a current server the first field is false for each entry, since an empty
        // optional equals no id.
        return std::tuple(here == server.ServerId, server.Status == ActivityPublicationStatus::Active,
            server.ConnectedPlayers);
    };
    // Descending order puts true before false. Being stable, the sort leaves servers of equal rank
    // in the service's order.
    std::ranges::stable_sort(joined, std::ranges::greater(), rank);
    _cachedSubscribedPrivateServerList = std::move(joined);
    _cachedInvitationServerList = co_await service->GetServerInvitations();
    _cachedOwnedServer = co_await service->GetOwnedServer();
    // Set last, so that Initialized() stays false while a request above is still pending or if one
    // throws.
    _initialized = true;
}

Task<> PrivateServerScreenModel::RefreshServerMembershipCache() {
    _cachedSubscribedPrivateServerList =
        co_await ServiceLocator::Get<PrivateServerService>()->GetSubscribedServers();
}

const PrivateServerScreenModel::Servers& PrivateServerScreenModel::GetCellConfiguration(
    PrivateServerTab privateServerTab) const {
    switch (privateServerTab) {
    case PrivateServerTab::SubscribedServerList:
        return _cachedSubscribedPrivateServerList;
    case PrivateServerTab::InvitationList:
        return _cachedInvitationServerList;
    }
    // Reached for a value that is neither of the two tabs.
    throw ArgumentOutOfRangeError("privateServerTab");
}

void PrivateServerScreenModel::RemoveServerMembershipFromCache(const PrivateServerData& server) {
    RemoveFirst(_cachedSubscribedPrivateServerList, server);
}

void PrivateServerScreenModel::RemoveInvitationFromCache(const PrivateServerData& server) {
    RemoveFirst(_cachedInvitationServerList, server);
}

std::optional<std::string> PrivateServerScreenModel::GetCurrentServerId() const {
    return _currentPrivateServerDetails ? std::optional(_currentPrivateServerDetails->ServerId)
                                        : std::nullopt;
}

}
