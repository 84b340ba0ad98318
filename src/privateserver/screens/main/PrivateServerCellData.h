#pragma once

#include "privateserver/data/PrivateServerData.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen::Data {

struct PrivateServerCellData;

// Handles the buttons of a server that invites the player.
class IServerInvitationCellInteraction {
public:
    virtual ~IServerInvitationCellInteraction() = default;
    virtual void OnPrivateServerInvitationAccepted(const PrivateServerCellData& cell) = 0;
    virtual void OnPrivateServerInvitationRejected(const PrivateServerCellData& cell) = 0;
};

// Handles the buttons of a server that the player has joined.
class IServerMemberCellInteraction {
public:
    virtual ~IServerMemberCellInteraction() = default;
    // The player gives up his membership.
    virtual void OnDeleteServerClicked(const PrivateServerCellData& cell) = 0;
    virtual void OnGoToServerClicked(const PrivateServerCellData& cell) = 0;
};

// Handles the buttons of the player's own server.
class IServerOwnerCellInteraction {
public:
    virtual ~IServerOwnerCellInteraction() = default;
    virtual void OnEditPrivateServerClicked(const PrivateServerCellData& cell) = 0;
    virtual void OnGoToServerClicked(const PrivateServerCellData& cell) = 0;
};

// What the cell of a server shows, and what its buttons do.
struct PrivateServerCellData {
    using Server = Service::Data::PrivateServerData;
    using Action = Engine::Callback<void(const PrivateServerCellData&)>;
    // The id of the private server on which the player is; none on other servers.
    using CurrentServer = std::optional<std::string>;

    enum class ServerCellType { Invite = 0, SubscribedServer = 1, OwnedServer = 2 };

    PrivateServerCellData(
        Server server, CurrentServer currentServerId, IServerInvitationCellInteraction& handler)
        : CellType(ServerCellType::Invite)
        , PrivateServerData(std::move(server))
        , OnOkClicked(&handler, &IServerInvitationCellInteraction::OnPrivateServerInvitationAccepted)
        , OnCancelClicked(&handler, &IServerInvitationCellInteraction::OnPrivateServerInvitationRejected)
        , CurrentServerId(std::move(currentServerId)) {}

    PrivateServerCellData(Server server, CurrentServer currentServerId, IServerMemberCellInteraction& handler)
        : CellType(ServerCellType::SubscribedServer)
        , PrivateServerData(std::move(server))
        , OnOkClicked(&handler, &IServerMemberCellInteraction::OnGoToServerClicked)
        , OnCancelClicked(&handler, &IServerMemberCellInteraction::OnDeleteServerClicked)
        , CurrentServerId(std::move(currentServerId)) {}

    PrivateServerCellData(Server server, CurrentServer currentServerId, IServerOwnerCellInteraction& handler)
        : CellType(ServerCellType::OwnedServer)
        , PrivateServerData(std::move(server))
        , OnOkClicked(&handler, &IServerOwnerCellInteraction::OnGoToServerClicked)
        , OnEditPrivateServerClicked(&handler, &IServerOwnerCellInteraction::OnEditPrivateServerClicked)
        , CurrentServerId(std::move(currentServerId)) {}

    ServerCellType CellType;
    Server PrivateServerData;
    // The callback of the main button.
    Action OnOkClicked;
    // The callback of the cancel button; may be none.
    Action OnCancelClicked;
    // The callback of the edit button; may be none.
    Action OnEditPrivateServerClicked;
    CurrentServer CurrentServerId;
};

}
