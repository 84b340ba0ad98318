#pragma once

#include "engine/core/Counted.h"
#include "engine/device/Journal.h"
#include "session/analytics/IAnalyticsSdk.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// An analytics SDK that writes the names of events to a file on this machine: "analytics-sdk.log" in the data
// folder.
class AnalyticsSdkFile final : public Engine::Counted, public IAnalyticsSdk {
public:
    AnalyticsSdkFile();

    // Checks that the file can be written.
    Engine::Task<DependencyStatus> CheckAndFixDependencies() override;

    void LogEvent(const std::string& name) override { _journal.Add(name); }

    void SetUserId(const std::string& userId) override { _journal.Add("User " + userId); }

private:
    Engine::Journal _journal;
};

}
