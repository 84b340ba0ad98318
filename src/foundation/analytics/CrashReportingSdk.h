#pragma once

#include "engine/device/Journal.h"

#include <exception>
#include <string>

namespace Vostra::VXCore::Analytics {

// Writes crash reports to "crash-reports.log" in the data folder. May be used on any thread.
class CrashReportingSdk {
public:
    CrashReportingSdk();

    // Adds context for the next report.
    void Log(const std::string& message);

    // Reports a failure after which the game continues.
    void RecordException(const std::exception_ptr& exception);

    void SetUserId(const std::string& userId);

private:
    Engine::Journal _journal;
};

}
