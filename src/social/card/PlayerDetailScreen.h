#pragma once

#include "avatar/portraits/PlayerThumbnail.h"
#include "social/card/AttributesDisplay.h"
#include "social/friends/FriendService.h"
#include "ui/fields/InputFieldWithError.h"
#include "ui/screenflow/PopupConfig.h"
#include "ui/screenflow/ScreenBase.h"
#include "ui/toasts/ToastViewConfig.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// A player's card: name, role and traits. Other players can be asked for friendship or reported here; the
// local player edits his own card. The argument is a player's profile, or none for the local player.
class PlayerDetailScreen final : public ScreenFlow::ScreenBase {
public:
    Engine::Handle<Engine::UiText> _playerName;
    Engine::Handle<Engine::UiText> _playerHashtag;
    Engine::Handle<PlayerThumbGenerator::PlayerThumbnail> _playerThumbnail;
    Engine::Handle<Tools::TweenButton> _addFriendButton;
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Tools::TweenButton> _reportPlayer;
    Engine::Handle<Engine::UiText> _addFriendButtonText;
    // The texts of the friendship button.
    Localization::LocalizationKey _friendshipRequestedKey;
    Localization::LocalizationKey _alreadyFriendsKey;
    Localization::LocalizationKey _acceptFriendshipKey;
    Localization::LocalizationKey _addFriendKey;
    Localization::LocalizationKey _processingKey;
    Engine::Handle<ScreenFlow::PopupConfig> _reportScreen;
    Engine::Handle<AttributesDisplay> _attributesDisplay;
    Engine::Handle<Onboarding::InputFieldWithError> _roleNicknameInputField;
    Engine::Handle<Tools::TweenButton> _editRoleNickNameButton;
    Engine::Handle<AttributeCellView> _roleCell;
    Engine::Handle<ProfileSystem::ListOfRoles> _listOfRoles;
    // The text for a missing role on the player's own card.
    Localization::LocalizationKey _addRoleLocalizationKey;
    // The text for a missing role on another player's card.
    Localization::LocalizationKey _remotePlayerMissingRoleKey;
    // The popup for choosing a role: an AttributeSelectionPopup.
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> _attributeSelectionPopup;
    Engine::Handle<ToastSystem::ToastViewConfig> _sendFriendRequestToastConfig;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

private:
    static constexpr auto ROLE_SELECTION_HEADER = "RoleSelectionHeader";
    // The shortest time that the waiting popup is shown, in seconds.
    static constexpr double ShortestWait = 0.5;
    // The timeout of a request to change the role's name, in seconds.
    static constexpr double LongestRequest = 10;

    using EntryRef = FriendService::EntryRef;
    using ActionType = AttributeEntry::ActionType;

    // --- Friendship ---

    void OnEntryAdded(const EntryRef& entry);
    void OnEntryRemoved(const EntryRef& entry);
    void ReleaseFriendship();
    // Updates the friendship button.
    void RefreshUi();
    void SetupActionButton(const Localization::LocalizationKey& text, bool interactable,
        Engine::Task<> (PlayerDetailScreen::*action)() = nullptr);
    void OnAddFriendClicked();
    // Waits for the action, then updates the button, even if the action has failed.
    Engine::Task<> RunAction(Engine::Task<> action);
    Engine::Task<> AddFriend();
    Engine::Task<> AcceptFriendship();

    void OnStatusChanged(const FriendsSystem::FriendshipStatus&) { RefreshUi(); }

    void OnReportClicked();

    // --- Role ---

    enum class Saving : bool { No, Yes };

    std::string NameOf(const ProfileSystem::Role& role) const { return role._localizationKey.Localize(); }

    void UpdateRoleCell(std::optional<int> role, Saving saving);
    void OnRoleClicked(AttributeCellView& cell);
    void OpenRoleSelection();

    // --- The role's name ---

    void OnRoleNicknameChanged(const std::string&) { _roleNicknameInputField->SetError(false); }

    void OnEditRoleNicknameEnd(const std::string&);
    Engine::Task<> SubmitRoleNickname(std::string roleNickname);

    void ShowNickname(const std::string& nickname) { _playerName->SetText(nickname); }

    void ShowHashtag(const std::string& hashtag) { _playerHashtag->SetText("#" + hashtag); }

    void ShowRoleNickname(const std::string& name) { _roleNicknameInputField->SetText(name); }

    // Set while the screen is shown.
    Engine::Ref<FriendService> _friendService;
    Engine::Ref<ProfileSystem::IUserProfile> _profile;
    EntryRef _friendship;
    Engine::Task<> (PlayerDetailScreen::*_addFriendAction)() = nullptr;
    bool _isLocalPlayer = false;
};

}
