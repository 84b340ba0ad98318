#pragma once

#include "engine/core/Callback.h"
#include "engine/tasks/Task.h"
#include "localization/LocalizationKey.h"
#include "protocol/privateServer.pb.h"
#include "protocol/Protocol.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service {

// What the screens of private servers and the HUD have in common. What it remembers, it remembers until the
// game ends.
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

    // --- Why a name is refused ---

    static InvalidNameReason ToInvalidNameReason(
        Gameplay::Server::Generated::ActivatePrivateServerError serverError);
    static const Localization::LocalizationKey& ToLocalizedError(InvalidNameReason reason);

    // --- Joining a server ---

    // Brings the player to a server, under the waiting popup. Does nothing while he is on his way to another
    // one.
    static void AllocateAndConnectToServer(std::string privateServerId);

    // The same for a caller that waits until the attempt has ended. It never fails.
    static Engine::Task<> AllocateAndConnectToServerAsync(std::string privateServerId);

    // --- Changing the theme ---

    // Whether the last change is long enough ago.
    static bool CanChangeTheme();

    // The theme has just been changed.
    static void UpdateThemeChange();

    // --- Questions and messages ---

    // Asks whether to leave this server. The popup stays until something else takes its place.
    static void ShowLeaveServerGenericPopup(Engine::Callback<void()> onOkClicked);

    // Asks whether to give up a membership.
    static void ShowDeleteServerGenericPopup(Engine::Callback<void()> onOkClicked);

    static void ShowGenericErrorToast();
    static void ShowThemeChangedSuccess();
    static void ShowInviteSentSuccessToast();
};

}
