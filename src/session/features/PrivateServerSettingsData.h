#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// The settings of a private server that its owner can change.
struct PrivateServerSettingsData {
    std::string ServerId;
    // The item id of the theme.
    int CurrentTheme = 0;

    friend bool operator==(const PrivateServerSettingsData&, const PrivateServerSettingsData&) = default;
};

}
