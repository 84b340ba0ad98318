#pragma once

#include "engine/core/Counted.h"
#include "engine/device/Journal.h"
#include "session/analytics/IAnalyticsSdk.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// Keeps the names of events on this machine: "analytics-sdk.log" in the data folder.
class AnalyticsSdkFile final : public Engine::Counted, public IAnalyticsSdk {
public:
    AnalyticsSdkFile();

    // Tries to write.
    Engine::Task<DependencyStatus> CheckAndFixDependencies() override;

    void LogEvent(const std::string& name) override { _journal.Add(name); }

    void SetUserId(const std::string& userId) override { _journal.Add("User " + userId); }

private:
    Engine::Journal _journal;
};

}
