#pragma once

#include "engine/device/Journal.h"

#include <exception>
#include <string>

namespace Vostra::VXCore::Analytics {

// Where crash reports go: "crash-reports.log" in the data folder. Any thread may report.
class CrashReportingSdk {
public:
    CrashReportingSdk();

    // Something to read together with the next report.
    void Log(const std::string& message);

    // Something failed, and the game goes on.
    void RecordException(const std::exception_ptr& exception);

    void SetUserId(const std::string& userId);

private:
    Engine::Journal _journal;
};

}
