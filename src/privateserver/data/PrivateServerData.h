/*
 * Brings the server records of the membership and metadata services into one form for the screens.
 * Both record constructors delegate to the first one, which keeps the capacity from falling below
 * the number of players.
 */
#pragma once

#include "privateserver/api/PrivateServerMetadata.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service::Data {

using API::Data::ActivityPublicationStatus;

// A private server as the screens show it.
struct PrivateServerData {
    // The capacity of a server whose service does not report it.
    static constexpr int VIRTUAL_MAX_PLAYERS = 15;

    PrivateServerData(std::string serverId, std::string serverName, std::string playerName,
        int connectedPlayers, int maxPlayersConnected, ActivityPublicationStatus status)
        : ServerId(std::move(serverId))
        , ServerName(std::move(serverName))
        , PlayerName(std::move(playerName))
        , ConnectedPlayers(connectedPlayers)
        , MaxPlayersConnected(std::max(maxPlayersConnected, connectedPlayers))
        , Status(status) {}

    explicit PrivateServerData(const API::PrivateServerMetadata& server)
        : PrivateServerData(server.serverId, server.serverName, server.ownerNickname, server.ccu,
              server.maxOccupation, server.Status()) {}

    // These records hold no capacity, so VIRTUAL_MAX_PLAYERS stands in for it.
    explicit PrivateServerData(const API::Data::PrivateServerDescriptionMetadata& server)
        : PrivateServerData(server.id, server.name, server.userNickname, server.ccu, VIRTUAL_MAX_PLAYERS,
              server.Status()) {}

    std::string ServerId;
    std::string ServerName;
    // The owner's nickname.
    std::string PlayerName;
    int ConnectedPlayers;
    int MaxPlayersConnected;
    ActivityPublicationStatus Status;

    // Compares every field, so a changed player count alone makes two records of the same server
    // unequal.
    friend bool operator==(const PrivateServerData&, const PrivateServerData&) = default;
};

}
