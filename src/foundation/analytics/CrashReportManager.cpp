#include "foundation/analytics/CrashReportManager.h"

#include "engine/core/SharedPart.h"

namespace Vostra::VXCore::Analytics {

using namespace Engine;

Ref<CrashReportManager> CrashReportManager::Instance() {
    return SharedPart<CrashReportManager>();
}

void CrashReportManager::Initialize() {
    Log::Written().Subscribe(this, &CrashReportManager::HandleException);
}

void CrashReportManager::Dispose() {
    Log::Written().Unsubscribe(this, &CrashReportManager::HandleException);
}

void CrashReportManager::HandleException(const LogEntry& entry) {
    if (entry.Level != LogLevel::Exception)
        return;
    // The trace alone only shows where the log was written, which different failures may share.
    const std::string stackTrace = entry.Message + "\n" + entry.Trace;
    {
        const std::lock_guard lock(_lock);
        if (stackTrace == _lastStackTrace)
            return;
        _lastStackTrace = stackTrace;
    }
    _sdk.Log("[CrashReportManager] HandleException - Condition: " + entry.Message +
             " - StackTrace: " + stackTrace);
    _sdk.RecordException(std::make_exception_ptr(Error(stackTrace)));
}

void CrashReportManager::LogException(const std::exception_ptr& e, const std::string& message) {
    _sdk.Log(message);
    _sdk.RecordException(e);
}

void CrashReportManager::LogException(const std::exception_ptr& e) {
    Log::Exception(e);
    _sdk.Log("[CrashReportManager] LogException: " + DescriptionOf(e));
    _sdk.RecordException(e);
}

void CrashReportManager::LogMessageToCrashReporting(const std::string& message) {
    _sdk.Log(message);
}

void CrashReportManager::LogExceptionToCrashReporting(const std::exception_ptr& exception) {
    _sdk.RecordException(exception);
}

void CrashReportManager::CrashReportingSetUserId(const std::string& userId) {
    _sdk.SetUserId(userId);
}

}
