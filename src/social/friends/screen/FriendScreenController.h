#pragma once

#include "social/friends/FriendService.h"
#include "social/friends/screen/FriendScreen.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// Fills the friends screen from FriendService while it is shown, and handles the player's input.
class FriendScreenController final : public Engine::Counted, public Engine::IDisposable {
public:
    using TabType = FriendScreen::TabType;
    using EntryRef = FriendScreen::EntryRef;
    using PopupRef = Engine::Handle<ScreenFlow::PopupConfig>;

    FriendScreenController(
        FriendScreen& view, PopupRef removeFriendPopup, PopupRef visitFriendPopup, TabType initialTab);

    void BindView(FriendScreen& view);
    void UnBindView();
    // Opens the tab and refreshes the list of friends from the server.
    void InitializeView(TabType tab);
    void Dispose() override;

private:
    class Registration;

    // Requests the list from the server.
    Engine::Task<> Load();
    void RefreshView();
    // Shows the present list again, without filtering or sorting it.
    void ShowList();
    void UpdateSpecificFriend(const EntryRef& entry);

    void OnFriendshipsChanged(const EntryRef&) { RefreshView(); }

    void OnBackButtonClicked() { _screenManager->MoveBack(); }

    void OnTabChanged(TabType tab);
    void OnRemoveFriendEntryButtonClicked(const EntryRef& entry);
    void OnVisitFriendButtonClicked(const EntryRef& entry);
    void OnFriendRequestAnswerClicked(const EntryRef& entry, bool isAccepted);
    void OnRequestFriendSubmitted(const std::string& name, const std::string& hash);
    // Asks the player to confirm the action. The popup closes after either answer.
    void Confirm(const PopupRef& popup, const EntryRef& entry, bool isOnSameServer,
        std::function<void(const EntryRef&)> action);
    Engine::Task<> RequestFriend(std::string name, std::string hash);

    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Ref<FriendService> _friendService;
    const PopupRef _removeFriendPopup;
    const PopupRef _visitFriendPopup;
    // The listed friends in display order.
    std::vector<EntryRef> _listed;
    std::vector<Engine::Ref<Registration>> _registrations;
    Engine::Handle<FriendScreen> _view;
    FriendsSystem::FriendshipStatus _currentDisplayedStatus = FriendsSystem::FriendshipStatus::ESTABLISHED;
    // Whether the server has answered.
    bool _isLoaded = false;
};

}
