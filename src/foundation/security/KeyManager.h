#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils {

// The key and secret with which the game signs its requests to the backend platform.
class KeyManager {
public:
    KeyManager() = delete;

    enum class ApplicationIds { ApplicationKey = 0, ApplicationSecret = 1 };

    // Empty if the secrets bundle lacks it.
    static std::string GetApplicationId(ApplicationIds applicationId);
};

}
