#pragma once

#include "engine/tasks/Task.h"

#include <string>

namespace Quenlow::Zimbary::Plugins::UserTrackingPermissionRequest {

struct UserTrackingResponse {
    bool Success = false;
    std::string Status;
};

// Asks the player for permission to track him, on systems that demand it. Android does not, so the answer is
// always yes.
class UserTrackingPermissionRequestPlugin {
public:
    Engine::Task<UserTrackingResponse> RequestTracking() const {
        return Engine::CompletedTask(UserTrackingResponse{true, "android"});
    }
};

}
