/*
 * Tests by a real write whether the journal is usable.
 */
#include "session/analytics/AnalyticsSdkFile.h"

#include "engine/device/Files.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

AnalyticsSdkFile::AnalyticsSdkFile()
    : _journal(Engine::DataFolder() + "/analytics-sdk.log") {}

Engine::Task<IAnalyticsSdk::DependencyStatus> AnalyticsSdkFile::CheckAndFixDependencies() {
    // Each check adds a "Begins" line. An IoError becomes the status Unavailable, so that the
    // manager logs it instead of failing.
    try {
        _journal.Add("Begins");
        return Engine::CompletedTask(DependencyStatus::Available);
    } catch (const Engine::IoError&) {
        return Engine::CompletedTask(DependencyStatus::Unavailable);
    }
}

}
