#pragma once

#include "engine/tasks/Task.h"

#include <string>

namespace Quenlow::Zimbary::Gameplay::Analytics {

// All that the game wants of an SDK for analytics. Events may come on any thread.
class IAnalyticsSdk {
public:
    enum class DependencyStatus { Available = 0, Unavailable = 1 };

    virtual ~IAnalyticsSdk() = default;

    // Whether what the SDK relies on is there.
    virtual Engine::Task<DependencyStatus> CheckAndFixDependencies() = 0;
    virtual void LogEvent(const std::string& name) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
};

}
