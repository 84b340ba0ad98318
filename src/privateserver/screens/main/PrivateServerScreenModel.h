#pragma once

#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/main/IPrivateServerScreenViewDelegate.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

using Data::PrivateServerTab;

// The private servers that concern the player. They are loaded when the screen opens, and then only updated
// by the player's own changes.
class PrivateServerScreenModel final : public Engine::Counted {
public:
    using PrivateServerData = Service::Data::PrivateServerData;
    using Servers = std::vector<PrivateServerData>;

    // Whether everything has been loaded.
    bool Initialized() const { return _initialized; }

    Engine::Task<> InitializeModel();

    // Reloads the joined servers, in the service's order.
    Engine::Task<> RefreshServerMembershipCache();

    // The servers of a tab.
    const Servers& GetCellConfiguration(PrivateServerTab privateServerTab) const;

    void RemoveServerMembershipFromCache(const PrivateServerData& server);
    void RemoveInvitationFromCache(const PrivateServerData& server);

    // The player's own server, or none.
    const std::optional<PrivateServerData>& GetOwnedServer() const { return _cachedOwnedServer; }

    void SetOwnedServerData(PrivateServerData server) { _cachedOwnedServer = std::move(server); }

    // The id of the private server on which the player is; none on other servers.
    std::optional<std::string> GetCurrentServerId() const;

    int InvitationListCount() const { return static_cast<int>(_cachedInvitationServerList.size()); }

private:
    bool _initialized = false;
    Servers _cachedSubscribedPrivateServerList;
    Servers _cachedInvitationServerList;
    std::optional<PrivateServerData> _cachedOwnedServer;
    std::optional<Service::PrivateServerService::CurrentPrivateServerDetails> _currentPrivateServerDetails;
};

}
