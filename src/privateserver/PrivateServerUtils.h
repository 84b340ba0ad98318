#pragma once

#include "engine/core/Callback.h"
#include "engine/tasks/Task.h"
#include "localization/LocalizationKey.h"
#include "protocol/privateServer.pb.h"
#include "protocol/Protocol.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service {

// Functions that the private servers' screens and the HUD share. Their waiting times are kept until the game
// ends.
class PrivateServerUtils {
public:
    PrivateServerUtils() = delete;

    enum class InvalidNameReason {
        None = 0,
        NameTooShort = 1,
        NameTooLong = 2,
        NameAlreadyUsed = 3,
        Profane = 4,
        InvalidCharacters = 5,
        UnknownError = 6
    };

    // Seconds until a player may try the same server again.
    static constexpr int RETRY_WAIT_SECONDS = 15;
    // Seconds between two changes of the theme.
    static constexpr double THEME_UPDATE_COOLDOWN = 20;

    // --- Invalid names ---

    static InvalidNameReason ToInvalidNameReason(
        Gameplay::Server::Generated::ActivatePrivateServerError serverError);
    static const Localization::LocalizationKey& ToLocalizedError(InvalidNameReason reason);

    // --- Joining a server ---

    // Connects the player to a server under the waiting popup. Does nothing while another attempt is running.
    static void AllocateAndConnectToServer(std::string privateServerId);

    // Like AllocateAndConnectToServer, but the task ends when the attempt has ended. Never fails.
    static Engine::Task<> AllocateAndConnectToServerAsync(std::string privateServerId);

    // --- Changing the theme ---

    // Whether THEME_UPDATE_COOLDOWN has passed since the last change.
    static bool CanChangeTheme();

    // Starts the cooldown. Called after each change of the theme.
    static void UpdateThemeChange();

    // --- Popups and toasts ---

    // Asks whether to leave this server. The popup stays until another screen replaces it.
    static void ShowLeaveServerGenericPopup(Engine::Callback<void()> onOkClicked);

    // Asks whether to give up a membership.
    static void ShowDeleteServerGenericPopup(Engine::Callback<void()> onOkClicked);

    static void ShowGenericErrorToast();
    static void ShowThemeChangedSuccess();
    static void ShowInviteSentSuccessToast();
};

}
