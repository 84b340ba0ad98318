#pragma once

#include "privateserver/data/PrivateServerMemberEntry.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup::Data {

using Service::Data::PrivateServerMemberEntry;

// What the owner of a server does with somebody.
class IPrivateServerMemberCellDelegate {
public:
    virtual ~IPrivateServerMemberCellDelegate() = default;
    virtual void SendServerMemberInvitation(const PrivateServerMemberEntry& member) = 0;
    virtual void RevokeServerMemberInvitation(const PrivateServerMemberEntry& member) = 0;
    virtual void RemoveServerMember(const PrivateServerMemberEntry& member) = 0;
};

// Somebody in one of the lists, and who is told of the buttons there.
struct PrivateServerMemberCellData {
    PrivateServerMemberEntry ServerMemberEntry;
    Engine::Handle<IPrivateServerMemberCellDelegate> CellDelegate;
};

}
