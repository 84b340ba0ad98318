#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// Addresses of the private servers' services, without a slash at the end. Read from
// Part<PrivateServerPlatformSettings>().
struct PrivateServerPlatformSettings {
    std::string MembershipHost = "https://membership.example.com/v1";
    std::string MetadataHost = "https://metadata.example.com/v1";
};

}
