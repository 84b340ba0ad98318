#pragma once

#include <string>

namespace Quenlow::HurlonAuthentication::Scripts {

// Where the accounts service is: Part<HurlonSettings>().
struct HurlonSettings {
    // Without a slash at its end.
    std::string BaseURL;
};

}
