#pragma once

#include "engine/tasks/Task.h"

#include <string>

namespace Quenlow::Zimbary::Plugins::UserTrackingPermissionRequest {

struct UserTrackingResponse {
    bool Success = false;
    std::string Status;
};

// Asks the player whether he may be tracked, where the system demands it. Android does not.
class UserTrackingPermissionRequestPlugin {
public:
    Engine::Task<UserTrackingResponse> RequestTracking() const {
        return Engine::CompletedTask(UserTrackingResponse{true, "android"});
    }
};

}
