#pragma once

#include "engine/ui/CanvasGroup.h"
#include "foundation/values/SerializedValues.h"
#include "social/friends/screen/FriendCellView.h"
#include "ui/fields/InputFieldWithError.h"
#include "ui/screenflow/PopupConfig.h"
#include "ui/screenflow/ScreenBase.h"
#include "ui/tabs/TabsController.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

class FriendScreenController;

// Shows the player's friends, received requests and sent requests.
class FriendScreen final : public ScreenFlow::ScreenBase {
public:
    using EntryRef = Engine::Ref<FriendsSystem::IFriendshipEntry>;

    // In the order of the tabs.
    enum class TabType : int { FriendsList, Requests, AddFriends };

    struct TabConfig {
        Localization::LocalizationKey Title;
        Localization::LocalizationKey EmptyStateText;
        // Whether the tab has the fields for a request by name.
        bool ShowSendRequestField = false;
    };

    TabType _initialTab = TabType::FriendsList;
    // One configuration for each tab.
    Utils::SerializedDictionary<TabType, TabConfig> _tabConfigs;
    Engine::Handle<Tools::TweenButton> _backButton;
    Engine::Handle<UI::Tabs::TabsController> _tabsController;
    Engine::Handle<Engine::UiText> _tabTitle;
    // About visits, and so only on the tab with the friends.
    Engine::Handle<Engine::UiText> _visitText;
    Engine::Handle<FriendsSystem::FriendListDynamicScrollView> _listView;
    Engine::Handle<Engine::UiText> _emptyStateText;
    Engine::Handle<ScreenFlow::PopupConfig> _removeFriendPopup; // a FriendActionPopup
    Engine::Handle<ScreenFlow::PopupConfig> _visitFriendPopup;  // a FriendActionPopup
    Engine::Handle<Engine::CanvasGroup> _sendRequestGroup;
    Engine::Handle<Onboarding::InputFieldWithError> _nameField;
    Engine::Handle<Onboarding::InputFieldWithError> _hashField;
    Engine::Handle<Tools::TweenButton> _submitRequestFriend;

    // --- Events: the player's input ---

    Engine::EventPort<void()>& OnBackButtonClick() { return _backButton->OnClick(); }

    Engine::EventPort<void(TabType)>& OnTabChanged() { return _onTabChanged; }

    Engine::EventPort<void(const EntryRef&)>& OnRemoveFriendEntryButtonClick() { return _onRemoveFriend; }

    Engine::EventPort<void(const EntryRef&)>& OnVisitFriendEntryButtonClick() { return _onVisitFriend; }

    Engine::EventPort<void(const EntryRef&, bool isAccepted)>& OnFriendRequestAnswerClick() {
        return _onFriendRequestAnswer;
    }

    Engine::EventPort<void(const std::string& name, const std::string& hash)>& OnRequestFriendSubmitted() {
        return _onRequestFriendSubmitted;
    }

    // --- Contents ---

    // Opens the tab in the screen's first frame. Call it before that.
    void Initialize(TabType tab);
    // If the list is complete but empty, a text says so.
    void UpdateFriendsList(const std::vector<EntryRef>& entries, bool isComplete);
    // Updates the friend's cell, if there is one.
    void UpdateSpecificFriend(const EntryRef& entry);
    void UpdateTabRelatedTexts(TabType tab);
    // Puts a name and number that led to no request back into their fields, so that the player can correct
    // them. Does nothing if he has begun to type others.
    void ReturnRequest(const std::string& name, const std::string& hash);

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

    void OnDestroyed() override { DisposeController(); }

private:
    using Cell = FriendsSystem::FriendCellView;
    using CellData = FriendsSystem::FriendCellData;

    static CellData DataOf(const EntryRef& entry);

    void OpenTab(TabType tab);
    void DisposeController();
    void OnSubmitClicked();
    // Enables the submit button if both fields are filled.
    void UpdateSubmitButton(const std::string&);

    void OnRemoveClicked(const EntryRef& entry) { _onRemoveFriend.Raise(entry); }

    void OnVisitClicked(const EntryRef& entry) { _onVisitFriend.Raise(entry); }

    void OnAcceptClicked(const EntryRef& entry) { _onFriendRequestAnswer.Raise(entry, true); }

    void OnRejectClicked(const EntryRef& entry) { _onFriendRequestAnswer.Raise(entry, false); }

    // Set while the screen is shown.
    Engine::Ref<FriendScreenController> _controller;
    Engine::Event<void(TabType)> _onTabChanged;
    Engine::Event<void(const EntryRef&)> _onRemoveFriend;
    Engine::Event<void(const EntryRef&)> _onVisitFriend;
    Engine::Event<void(const EntryRef&, bool)> _onFriendRequestAnswer;
    Engine::Event<void(const std::string&, const std::string&)> _onRequestFriendSubmitted;
};

}
