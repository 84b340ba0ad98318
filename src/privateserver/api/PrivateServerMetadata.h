#pragma once

#include "engine/values/Json.h"

// Records in the replies of the private servers' services. A field's name is its JSON key.
namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

namespace Data {

// Whether a server is online.
enum class ActivityPublicationStatus { Active = 0, Inactive = 1, Error = 2 };

// Reads a status regardless of case. Any unknown text means Active.
ActivityPublicationStatus PublicationStatusFrom(const std::string& text);

// A server as the metadata service describes it.
struct PrivateServerDescriptionMetadata {
    std::string id;
    std::string userId;
    std::string userNickname;
    std::string status;
    int type = 0;
    std::string name;
    std::vector<std::string> tags;
    std::string thumbnail;
    // The number of players on the server.
    int ccu = 0;
    std::string protocolVersion;

    ActivityPublicationStatus Status() const { return PublicationStatusFrom(status); }

    using Self = PrivateServerDescriptionMetadata;
    using Fields = Engine::JsonFields<&Self::id, &Self::userId, &Self::userNickname, &Self::status,
        &Self::type, &Self::name, &Self::tags, &Self::thumbnail, &Self::ccu, &Self::protocolVersion>;
};

}

// A server as the membership service describes it.
struct PrivateServerMetadata {
    std::string serverId;
    std::string serverName;
    std::string ownerId;
    std::string ownerNickname;
    std::string serverStatus;
    // The number of players on the server.
    int ccu = 0;
    int maxOccupation = 0;

    Data::ActivityPublicationStatus Status() const { return Data::PublicationStatusFrom(serverStatus); }

    using Self = PrivateServerMetadata;
    using Fields = Engine::JsonFields<&Self::serverId, &Self::serverName, &Self::ownerId,
        &Self::ownerNickname, &Self::serverStatus, &Self::ccu, &Self::maxOccupation>;
};

namespace Response {

// A member of a server, or a user who is invited there.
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
