#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Provides the key and secret with which the game signs its requests to the backend platform.
class KeyManager {
public:
    KeyManager() = delete;

    enum class ApplicationIds { ApplicationKey = 0, ApplicationSecret = 1 };

    // Returns an empty text if the secrets bundle lacks the entry.
    static std::string GetApplicationId(ApplicationIds applicationId);
};

}
