/*
 * Fills a list cell with a user's name, connection state and buttons, and passes clicks to the
 * delegate that comes with the data. Init keeps a copy in _data, which Add and Remove read when
 * clicked, so Init must run first.
 */
#include "privateserver/screens/edit/PrivateServerMemberCellView.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

using Data::PrivateServerMemberCellData;
using enum Service::Data::PrivateServerMemberStatus;

void PrivateServerMemberCellView::OnCreated() {
    _addServerMemberButton->OnClick().Subscribe(this, &PrivateServerMemberCellView::Add);
    _removeServerMemberButton->OnClick().Subscribe(this, &PrivateServerMemberCellView::Remove);
}

void PrivateServerMemberCellView::Init(const PrivateServerMemberCellData& cellData) {
    _data = cellData;
    const Service::Data::PrivateServerMemberEntry& member = cellData.ServerMemberEntry;
    // The full nickname, as in "Mia#001". Without a number, all of it is the name.
    const std::string& nickname = member.UserNickname;
    // For "Mia#001" this is 3, which gives "Mia" and "#001". For "Mia" the search fails and the
    // size, also 3, is used, so the tag is empty.
    const std::size_t sign = std::min(nickname.find('#'), nickname.size());
    _playerName->SetText(nickname.substr(0, sign));
    // The tag ends before a second '#', if there is one: "Mia#001#x" still gives "#001". Otherwise
    // the length exceeds the rest of the string, and substr stops at its end.
    _playerHashTag->SetText(nickname.substr(sign, nickname.find('#', sign + 1) - sign));

    ShowConnection(member.OnlineStatus);
    _addServerMemberButton->Node().SetActive(member.MemberStatus == Uninvited);
    _removeServerMemberButton->Node().SetActive(member.MemberStatus != Uninvited);
    _waitingForAnswer->SetActive(member.MemberStatus == InvitedServerMember);
}

void PrivateServerMemberCellView::Add() const {
    _data->CellDelegate->SendServerMemberInvitation(_data->ServerMemberEntry);
}

void PrivateServerMemberCellView::Remove() const {
    // The same button removes a member or withdraws an invitation. An uninvited user matches
    // neither case, and his cell hides the button.
    if (_data->ServerMemberEntry.MemberStatus == ServerMember)
        _data->CellDelegate->RemoveServerMember(_data->ServerMemberEntry);
    else if (_data->ServerMemberEntry.MemberStatus == InvitedServerMember)
        _data->CellDelegate->RevokeServerMemberInvitation(_data->ServerMemberEntry);
}

}
