/*
 * Shows one server and runs the callbacks stored in its cell data. Init copies the data and
 * derives the visibility of the widgets from the cell's type, the server's status and the player's
 * whereabouts. Clicks pass through Fire, which picks the callback from the data of the latest
 * Init.
 */
#include "privateserver/screens/main/PrivateServerCellView.h"

#include "engine/values/Format.h"
#include "privateserver/screens/Waiting.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

using Data::PrivateServerCellData;
using Service::Data::ActivityPublicationStatus;

void PrivateServerCellView::OnCreated() {
    _okButton->OnClick().Subscribe(this, [this] { Fire(&PrivateServerCellData::OnOkClicked); });
    _cancelButton->OnClick().Subscribe(this, [this] { Fire(&PrivateServerCellData::OnCancelClicked); });
    if (_editButton)
        _editButton->OnClick().Subscribe(
            this, [this] { Fire(&PrivateServerCellData::OnEditPrivateServerClicked); });
}

// The pointer to member selects the callback, so the three buttons share these checks. Clicks are
// dropped before the first Init and while screens are changing.
void PrivateServerCellView::Fire(PrivateServerCellData::Action PrivateServerCellData::* action) const {
    if (!_cellData || AreScreensChanging())
        return;
    // The cell may get other data before the callback ends.
    const PrivateServerCellData cell = *_cellData;
    // An owned server has no cancel callback, and the other types have no edit callback.
    if (cell.*action)
        (cell.*action)(cell);
}

void PrivateServerCellView::Init(const PrivateServerCellData& cellData) {
    using enum PrivateServerCellData::ServerCellType;
    _cellData = cellData;
    const Service::Data::PrivateServerData& server = cellData.PrivateServerData;
    _serverName->SetText(server.ServerName);
    _serverOwnerNickname->SetText(server.PlayerName);
    _connectedPlayersText->SetText(
        Engine::Format("{0}<b>/{1}</b>", server.ConnectedPlayers, server.MaxPlayersConnected));

    // An empty CurrentServerId equals no string, so this is false while the player is on no
    // private server.
    const bool isHere = cellData.CurrentServerId == server.ServerId;
    const bool isActive = server.Status == ActivityPublicationStatus::Active;
    const bool isOwn = cellData.CellType == OwnedServer;
    const bool isInvitation = cellData.CellType == Invite;
    // A joined, active server offers both buttons. Once the player is there, both are hidden and
    // the in-server text appears instead.
    _cancelButton->Node().SetActive(!isOwn && !isHere);
    _acceptInviteImage->Node().SetActive(isInvitation);
    _visitServerImage->Node().SetActive(!isInvitation);
    _inServerTextParent->SetActive(isHere);
    // An invitation to an offline server thus cannot be accepted from its cell, but it can still
    // be rejected.
    _okButton->Node().SetActive(!isHere && isActive);
    _ccuParent->SetActive(isActive);
    _serverOfflineText->Node().SetActive(!isActive);
    if (_editButton)
        _editButton->Node().SetActive(isOwn);
    _bgImage->SetColor(isActive ? _whiteColor : _lightGrayColor);
    _dropShadowImage->SetColor(isActive ? _greenColor : _grayColor);
}

}
