#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup {

// What the owner of a private server has set up there.
struct PrivateServerSettingsData {
    std::string ServerId;
    // The theme's item.
    int CurrentTheme = 0;

    friend bool operator==(const PrivateServerSettingsData&, const PrivateServerSettingsData&) = default;
};

}
