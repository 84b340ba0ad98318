#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/UiImage.h"
#include "session/friends/IFriendshipEntry.h"
#include "social/friends/screen/PlayerCell.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

struct FriendCellData {
    Engine::Ref<IFriendshipEntry> FriendshipEntry;
    // If true, the friend can't be visited.
    bool IsOnSameServerRoom = false;

    bool operator==(const FriendCellData&) const = default;
};

// Shows a friend or an open request, with buttons for the possible actions.
class FriendCellView final : public PlayerCell, public UI::IListingItem<FriendCellData> {
public:
    using EntryPort = Engine::EventPort<void(const Engine::Ref<IFriendshipEntry>&)>;

    Engine::Handle<Engine::UiImage> _thumb;
    Engine::Ref<Engine::Sprite> _thumbPlaceholder;
    Engine::Handle<Engine::UiText> _playerId;
    // If this button is authored as inactive, it is never shown.
    Engine::Handle<Tools::TweenButton> _removeFriendButton;
    Engine::Handle<Tools::TweenButton> _visitFriendButton;
    Engine::Handle<Tools::TweenButton> _rejectFriendshipButton;
    Engine::Handle<Tools::TweenButton> _acceptFriendshipButton;

    EntryPort& OnRemoveFriendButtonClick() { return _onRemoveFriendButtonClick; }

    EntryPort& OnRejectFriendshipButtonClick() { return _onRejectFriendshipButtonClick; }

    EntryPort& OnAcceptFriendshipButtonClick() { return _onAcceptFriendshipButtonClick; }

    EntryPort& OnVisitFriendButtonClick() { return _onVisitFriendButtonClick; }

    const FriendCellData& CellData() const { return _cellData; }

    void Init(const FriendCellData& data) override;
    void OnCreated() override;

private:
    using EntryEvent = Engine::Event<void(const Engine::Ref<IFriendshipEntry>&)>;

    void ForwardClicks(const Engine::Handle<Tools::TweenButton>& button, EntryEvent& event);
    void ShowButtons();

    FriendCellData _cellData;
    bool _removeFriendButtonStartedActive = false;
    EntryEvent _onRemoveFriendButtonClick;
    EntryEvent _onRejectFriendshipButtonClick;
    EntryEvent _onAcceptFriendshipButtonClick;
    EntryEvent _onVisitFriendButtonClick;
};

class FriendListDynamicScrollView final : public UI::DynamicScrollView<FriendCellView, FriendCellData> {};

}
