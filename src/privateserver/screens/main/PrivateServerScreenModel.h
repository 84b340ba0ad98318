#pragma once

#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/main/IPrivateServerScreenViewDelegate.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

using Data::PrivateServerTab;

// The servers that concern the player, as they were when the screen opened, but for what he has done there.
class PrivateServerScreenModel final : public Engine::Counted {
public:
    using PrivateServerData = Service::Data::PrivateServerData;
    using Servers = std::vector<PrivateServerData>;

    // Whether everything has been loaded.
    bool Initialized() const { return _initialized; }

    Engine::Task<> InitializeModel();

    // Asks for the joined servers anew. They come in the service's order.
    Engine::Task<> RefreshServerMembershipCache();

    // The servers of a tab.
    const Servers& GetCellConfiguration(PrivateServerTab privateServerTab) const;

    void RemoveServerMembershipFromCache(const PrivateServerData& server);
    void RemoveInvitationFromCache(const PrivateServerData& server);

    // The player's own one, or none.
    const std::optional<PrivateServerData>& GetOwnedServer() const { return _cachedOwnedServer; }

    void SetOwnedServerData(PrivateServerData server) { _cachedOwnedServer = std::move(server); }

    // Of the private server where the player is; none elsewhere.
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
