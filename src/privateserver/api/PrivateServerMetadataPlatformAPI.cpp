/*
 * Lists a user's own servers and switches a server online or offline, all through POST requests to
 * the metadata service. The list is converted into PrivateServerData, while the two switches
 * return nothing and report a 409 as a typed error.
 */
#include "privateserver/api/PrivateServerMetadataPlatformAPI.h"

#include "engine/core/Runtime.h"
#include "privateserver/api/PrivateServerPlatformSettings.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

using namespace Engine;
using Response::StatusAlreadySetAPIError;

namespace {

struct ListPrivateServerOwnedByUserPlatformRequest {
    std::string userNickname;

    using Fields = JsonFields<&ListPrivateServerOwnedByUserPlatformRequest::userNickname>;
};

// The service calls the servers activities, and the member's name has to match that JSON key.
struct ListPrivateServersResponse {
    std::vector<Data::PrivateServerDescriptionMetadata> activities;

    using Fields = JsonFields<&ListPrivateServersResponse::activities>;
};

}

const std::string& PrivateServerMetadataPlatformAPI::PlatformHost() const {
    return Part<PrivateServerPlatformSettings>().MetadataHost;
}

Task<PrivateServerMetadataPlatformAPI::Servers> PrivateServerMetadataPlatformAPI::GetOwnedPrivateServerList(
    std::string nickName) const {
    const ListPrivateServerOwnedByUserPlatformRequest request{std::move(nickName)};
    // The nickname travels in the JSON body, so its '#' needs no path escaping.
    const auto response = co_await DoPostRequest<ListPrivateServersResponse>(
        {.Endpoint = "activities/searchByUser", .Body = ToJson(request)});
    co_return Servers(response.activities.begin(), response.activities.end());
}

Task<> PrivateServerMetadataPlatformAPI::PutServerOnline(std::string serverId) const {
    // Sent as POST despite the method's name, so Exchange accepts only 200 to 299.
    co_await DoPostRequest({PathOf({"activities", serverId, "activate"}),
        {{409, Failure<StatusAlreadySetAPIError::StatusAlreadySetPlatformAPIError>()}}});
}

Task<> PrivateServerMetadataPlatformAPI::PutServerOffline(std::string serverId) const {
    co_await DoPostRequest({PathOf({"activities", serverId, "deactivate"}),
        {{409, Failure<StatusAlreadySetAPIError::StatusAlreadySetPlatformAPIError>()}}});
}

}
