#pragma once

#include "engine/core/Log.h"
#include "engine/tasks/Disposable.h"
#include "foundation/analytics/CrashReportingSdk.h"

namespace Vostra::VXCore::Analytics {

// Reports exceptions from the log, and those passed to its functions. After the initialisation it may be used
// on any thread.
class CrashReportManager final : public Engine::Counted, public Engine::IDisposable {
public:
    // The manager of the running engine.
    static Engine::Ref<CrashReportManager> Instance();

    // Starts to report exceptions from the log, until Dispose.
    void Initialize();
    void Dispose() override;

    void LogException(const std::exception_ptr& e, const std::string& message);

    // Also writes the exception to the log. Between Initialize and Dispose it is therefore reported twice.
    void LogException(const std::exception_ptr& e);

    void LogMessageToCrashReporting(const std::string& message);
    void LogExceptionToCrashReporting(const std::exception_ptr& exception);
    void CrashReportingSetUserId(const std::string& userId);

private:
    void HandleException(const Engine::LogEntry& entry);

    CrashReportingSdk _sdk;
    std::mutex _lock;
    std::string _lastStackTrace;
};

}
