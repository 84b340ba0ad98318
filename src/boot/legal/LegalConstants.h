#pragma once

#include "engine/core/Runtime.h"

namespace Quenlow::Zimbary::Gameplay::Legal {

// The site with the published policies. Read from Part<PolicySettings>().
struct PolicySettings {
    // The site's address, without a slash at its end.
    std::string BaseURL = "https://policies.example.com";
};

class LegalConstants {
public:
    LegalConstants() = delete;

    static std::string TERMS_OF_SERVICE_URL() { return Engine::Part<PolicySettings>().BaseURL + "/terms"; }

    static std::string PRIVACY_POLICY_URL() { return Engine::Part<PolicySettings>().BaseURL + "/privacy"; }
};

}
