#pragma once

#include "engine/values/Format.h"
#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Gameplay::Server::DataStructures {

// The jobs that players can do, numbered like the server's.
enum class ActivityId { Bartender = 0 };

class ActivityIdExtensions {
public:
    ActivityIdExtensions() = delete;

    static constexpr std::string_view LOCALIZATION_PREFIX = "ActivityId";

    // The key of the activity's name.
    static Localization::LocalizationKey ToLocalizationKey(ActivityId activityId) {
        const std::string name = Engine::ToText(activityId);
        return {std::string(LOCALIZATION_PREFIX) + name, name};
    }
};

}
