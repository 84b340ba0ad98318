#pragma once

#include "privateserver/data/PrivateServerMemberEntry.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup::Data {

using Service::Data::PrivateServerMemberEntry;

// Handles the buttons of the members' cells.
class IPrivateServerMemberCellDelegate {
public:
    virtual ~IPrivateServerMemberCellDelegate() = default;
    virtual void SendServerMemberInvitation(const PrivateServerMemberEntry& member) = 0;
    virtual void RevokeServerMemberInvitation(const PrivateServerMemberEntry& member) = 0;
    virtual void RemoveServerMember(const PrivateServerMemberEntry& member) = 0;
};

// What a member's cell shows, and the handler of its buttons.
struct PrivateServerMemberCellData {
    PrivateServerMemberEntry ServerMemberEntry;
    Engine::Handle<IPrivateServerMemberCellDelegate> CellDelegate;
};

}
