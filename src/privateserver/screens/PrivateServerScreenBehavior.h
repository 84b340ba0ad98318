/*
 * Static entry points to the private servers' main screen and its two popups. Whoever opens a
 * popup hands over the callback for a changed server in the argument struct.
 */
#pragma once

#include "privateserver/screens/CreatePrivateServerPopupData.h"
#include "privateserver/screens/EditPrivateServerViewData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen {

// Opens the private servers' screens by their keys in the ScreenRegistry.
class PrivateServerScreenBehavior {
public:
    PrivateServerScreenBehavior() = delete;

    // The ScreenRegistry must know each key in the right group: this one as a screen, the next two
    // as popups.
    static constexpr const char* PRIVATE_SERVER_SCREEN_KEY = "PrivateServerScreen";
    static constexpr const char* CREATE_PRIVATE_SERVER_SCREEN_KEY = "CreateServerScreen";
    static constexpr const char* EDIT_PRIVATE_SERVER_SCREEN_KEY = "EditPrivateServerScreen";

    static void ShowPrivateServerScreen();
    static void ShowCreatePrivateServerScreen(
        CreatePrivateServerPopup::CreatePrivateServerPopupData popupData);
    static void ShowEditPrivateServerScreen(
        EditPrivateServerPopup::Data::EditPrivateServerViewData popupData);
};

}
