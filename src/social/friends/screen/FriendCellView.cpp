#include "social/friends/screen/FriendCellView.h"

#include "foundation/downloads/Texture2DExtensions.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

using namespace Engine;

void FriendCellView::OnCreated() {
    _removeFriendButtonStartedActive = _removeFriendButton->Node().IsActiveSelf();
    ForwardClicks(_removeFriendButton, _onRemoveFriendButtonClick);
    ForwardClicks(_rejectFriendshipButton, _onRejectFriendshipButtonClick);
    ForwardClicks(_acceptFriendshipButton, _onAcceptFriendshipButtonClick);
    ForwardClicks(_visitFriendButton, _onVisitFriendButtonClick);
}

void FriendCellView::ForwardClicks(const Handle<Tools::TweenButton>& button, EntryEvent& event) {
    button->OnClick().Subscribe(
        this, [this, &event] { event.Raise(Ref<IFriendshipEntry>(_cellData.FriendshipEntry)); });
}

void FriendCellView::Init(const FriendCellData& data) {
    _cellData = data;
    const IFriendshipEntry& entry = *data.FriendshipEntry;
    _playerName->SetText(entry.Profile()->Nickname());
    _playerId->SetText("#" + entry.Hashtag());
    _thumb->SetSprite(entry.Thumb() ? Utils::ImageUtils::Sprite(entry.Thumb()) : _thumbPlaceholder);
    ShowConnection(entry.IsOnline());
    ShowButtons();
}

void FriendCellView::ShowButtons() {
    const IFriendshipEntry& entry = *_cellData.FriendshipEntry;
    const bool isAsking = entry.Status() == FriendshipStatus::RECEIVED_REQUEST;
    const bool isAsked = entry.Status() == FriendshipStatus::SENT_REQUEST;
    _acceptFriendshipButton->Node().SetActive(isAsking);
    _rejectFriendshipButton->Node().SetActive(isAsking);
    _visitFriendButton->Node().SetActive(
        !isAsking && !isAsked && entry.IsOnline() && !_cellData.IsOnSameServerRoom);
    _removeFriendButton->Node().SetActive(!isAsking && _removeFriendButtonStartedActive);
    _waitingForAnswer->SetActive(isAsked);
}

}
