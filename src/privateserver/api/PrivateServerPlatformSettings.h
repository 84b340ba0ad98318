#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// Where the services for private servers are: Part<PrivateServerPlatformSettings>(). Without slashes at the
// ends.
struct PrivateServerPlatformSettings {
    std::string MembershipHost = "https://membership.example.com/v1";
    std::string MetadataHost = "https://metadata.example.com/v1";
};

}
