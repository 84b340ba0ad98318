#pragma once

#include "privateserver/api/APlatformAPI.h"
#include "privateserver/data/PrivateServerData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// The client of the metadata service, which knows the private servers and their owners.
class PrivateServerMetadataPlatformAPI final : public APlatformAPI {
public:
    using Servers = std::vector<Service::Data::PrivateServerData>;

    explicit PrivateServerMetadataPlatformAPI(std::string authHeader)
        : APlatformAPI(std::move(authHeader)) {}

    // The servers of the user with this full nickname, as in "Mia#001".
    Engine::Task<Servers> GetOwnedPrivateServerList(std::string nickName) const;

    // Fails with StatusAlreadySetPlatformAPIError if the server is online already.
    Engine::Task<> PutServerOnline(std::string serverId) const;
    // Fails with StatusAlreadySetPlatformAPIError if the server is offline already.
    Engine::Task<> PutServerOffline(std::string serverId) const;

protected:
    const std::string& PlatformHost() const override;
};

}
