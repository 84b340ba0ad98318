#pragma once

#include "engine/core/Log.h"
#include "engine/tasks/Disposable.h"
#include "foundation/analytics/CrashReportingSdk.h"

namespace Vostra::VXCore::Analytics {

// Reports the exceptions that reach the log, and those that are handed to it. Any thread, once it has been
// initialised.
class CrashReportManager final : public Engine::Counted, public Engine::IDisposable {
public:
    // The running engine's own.
    static Engine::Ref<CrashReportManager> Instance();

    // From here on until it is disposed, it listens to the log.
    void Initialize();
    void Dispose() override;

    void LogException(const std::exception_ptr& e, const std::string& message);

    // Writes the exception to the log, too; so while this listens, it is reported twice.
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
