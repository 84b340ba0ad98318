#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "localization/LocalizationKey.h"
#include "session/friends/IFriendshipEntry.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

struct FriendCellData {
    Engine::Ref<IFriendshipEntry> FriendshipEntry;
    // Then there is no way to go.
    bool IsOnSameServerRoom = false;

    bool operator==(const FriendCellData&) const = default;
};

// Shows a friend, or somebody with whom a request is open, with the buttons for what can be done about him.
class FriendCellView final : public Engine::UiComponent, public UI::IListingItem<FriendCellData> {
public:
    using EntryPort = Engine::EventPort<void(const Engine::Ref<IFriendshipEntry>&)>;

    Engine::Handle<Engine::UiImage> _thumb;
    Engine::Ref<Engine::Sprite> _thumbPlaceholder;
    Engine::Handle<Engine::UiText> _playerName;
    Engine::Handle<Engine::UiText> _playerId;
    Engine::Handle<Engine::UiText> _connectionStatus;
    // Plays while he is online.
    Engine::Handle<Engine::Tween> _onlineStateAnimation;
    // Never seen where it is off from the beginning.
    Engine::Handle<Tools::TweenButton> _removeFriendButton;
    Engine::Handle<Tools::TweenButton> _visitFriendButton;
    Localization::LocalizationKey _onlineLabel;
    Localization::LocalizationKey _offlineLabel;
    Engine::Handle<Engine::SceneNode> _waitingForAnswer;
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

    void Tell(const Engine::Handle<Tools::TweenButton>& button, EntryEvent& event);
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
