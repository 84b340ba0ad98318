#pragma once

#include "engine/core/Runtime.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

// Addresses of the web pages for players, without a slash at the end. Read from Part<WebPageSettings>().
struct WebPageSettings {
    std::string PortalURL = "https://portal.example.com";
    std::string SupportURL = "https://support.example.com";
};

class WebPages {
public:
    WebPages() = delete;

    static std::string AccountDeletion() {
        return Engine::Part<WebPageSettings>().PortalURL + "/privacy-delete";
    }

    static const std::string& Support() { return Engine::Part<WebPageSettings>().SupportURL; }
};

}
