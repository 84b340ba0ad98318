#pragma once

#include "engine/values/Json.h"

// What the services for private servers write about them. A field's name is its key.
namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

namespace Data {

// Whether a server is online.
enum class ActivityPublicationStatus { Active = 0, Inactive = 1, Error = 2 };

// By its name, in any case. A server whose status has another name is online.
ActivityPublicationStatus PublicationStatusFrom(const std::string& text);

// A server, as the metadata service knows it.
struct PrivateServerDescriptionMetadata {
    std::string id;
    std::string userId;
    std::string userNickname;
    std::string status;
    int type = 0;
    std::string name;
    std::vector<std::string> tags;
    std::string thumbnail;
    // How many players are there now.
    int ccu = 0;
    std::string protocolVersion;

    ActivityPublicationStatus Status() const { return PublicationStatusFrom(status); }

    using Self = PrivateServerDescriptionMetadata;
    using Fields = Engine::JsonFields<&Self::id, &Self::userId, &Self::userNickname, &Self::status,
        &Self::type, &Self::name, &Self::tags, &Self::thumbnail, &Self::ccu, &Self::protocolVersion>;
};

}

// A server, as the membership service knows it.
struct PrivateServerMetadata {
    std::string serverId;
    std::string serverName;
    std::string ownerId;
    std::string ownerNickname;
    std::string serverStatus;
    // How many players are there now.
    int ccu = 0;
    int maxOccupation = 0;

    Data::ActivityPublicationStatus Status() const { return Data::PublicationStatusFrom(serverStatus); }

    using Self = PrivateServerMetadata;
    using Fields = Engine::JsonFields<&Self::serverId, &Self::serverName, &Self::ownerId,
        &Self::ownerNickname, &Self::serverStatus, &Self::ccu, &Self::maxOccupation>;
};

namespace Response {

// Somebody who belongs to a server, or is invited there.
struct PrivateServerMemberMetadata {
    std::string userId;
    std::string userNickname;
    // "ONLINE", or anything else.
    std::string status;

    using Self = PrivateServerMemberMetadata;
    using Fields = Engine::JsonFields<&Self::userId, &Self::userNickname, &Self::status>;
};

}

}
