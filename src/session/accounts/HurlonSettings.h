#pragma once

#include <string>

namespace Quenlow::HurlonAuthentication::Scripts {

// The address of the accounts service: Part<HurlonSettings>().
struct HurlonSettings {
    // The URL, without a slash at its end.
    std::string BaseURL;
};

}
