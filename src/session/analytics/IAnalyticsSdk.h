#pragma once

#include "engine/tasks/Task.h"

#include <string>

namespace Quenlow::Zimbary::Gameplay::Analytics {

// The functions of an analytics SDK that the game uses. Events may be logged on any thread.
class IAnalyticsSdk {
public:
    enum class DependencyStatus { Available = 0, Unavailable = 1 };

    virtual ~IAnalyticsSdk() = default;

    // Checks whether everything that the SDK needs is available.
    virtual Engine::Task<DependencyStatus> CheckAndFixDependencies() = 0;
    virtual void LogEvent(const std::string& name) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
};

}
