#pragma once

#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Localization {

// The fixed texts of the private-server screens.
struct PrivateServerLocalizationKeyMap {
    PrivateServerLocalizationKeyMap() = delete;

    // Reasons why a server's name is refused.
    static inline const LocalizationKey NameTooShortKey{"TOO_SHORT", "This name is too short!"};
    static inline const LocalizationKey NameTooLongKey{"TOO_LONG", "This name is too long!"};
    static inline const LocalizationKey NameAlreadyUsedKey{
        "NameAlreadyUsedError", "This name is already being used!"};
    static inline const LocalizationKey ProfaneNameKey{"PROFANE", "This name is inappropriate!"};
    static inline const LocalizationKey InvalidCharactersKey{"INVALID_CHARACTERS", "Invalid characters!"};

    // Texts of toasts.
    static inline const LocalizationKey UnknownErrorToastKey{
        "UnknownErrorToast", "Unknown error, try again later"};
    static inline const LocalizationKey ServerNonExistentKey{
        "ServerNonExistentError", "This world does not exist!"};
    static inline const LocalizationKey InviteAlreadyExistKey{
        "PrivateServerInviteAlreadyExistError", "Player already been invited!"};
    static inline const LocalizationKey UserIsNotTheOwnerKey{
        "UserIsNotTheOwnerError", "You are not this world's owner"};
    static inline const LocalizationKey ChangeThemeCooldownKey{
        "ToastCooldownServerTheme", "Theme can't be changed again in such short period"};
    static inline const LocalizationKey ToastServerThemeChangedKey{
        "ToastServerThemeChanged", "Theme changed!"};
    static inline const LocalizationKey ToastSentInvitationKey{"ToastSentInvitation", "Invitation sent!"};

    // The popup that ends a membership.
    static inline const LocalizationKey UnjoinServerTitleKey{
        "UnjoinServerTitle", "Do you want to leave this world?"};
    static inline const LocalizationKey UnjoinServerBodyKey{
        "UnjoinServerBody", "Do you really want to leave?<br>You'll need a new invitation to come back!"};
    static inline const LocalizationKey UnjoinServerCancelButtonKey{"UnjoinServerCancelButton", "Cancel"};
    static inline const LocalizationKey UnjoinServerConfirmButtonKey{"UnjoinServerConfirmButton", "Yes"};

    // The popup that leaves a server.
    static inline const LocalizationKey LeaveServerTitleKey{"LeaveServerTitle", "Disconnect from world?"};
    static inline const LocalizationKey LeaveServerBodyKey{
        "LeaveServerBody", "You will be taken to a regular public world!"};
    static inline const LocalizationKey LeaveServerCancelButtonKey{"LeaveServerCancelButton", "Cancel"};
    static inline const LocalizationKey LeaveServerConfirmButtonKey{"LeaveServerConfirmButton", "Log out"};
};

}
