#include "foundation/analytics/CrashReportingSdk.h"

#include "engine/core/Log.h"
#include "engine/device/Files.h"

namespace Vostra::VXCore::Analytics {

namespace {

void AddTo(Engine::Journal& journal, const std::string& text) {
    try {
        journal.Add(text);
    } catch (const Engine::IoError& error) {
        // Logged as a warning: an exception in the log would be reported here again, and fail again.
        Engine::Log::Warning(error.what());
    }
}

}

CrashReportingSdk::CrashReportingSdk()
    : _journal(Engine::DataFolder() + "/crash-reports.log") {}

void CrashReportingSdk::Log(const std::string& message) {
    AddTo(_journal, message);
}

void CrashReportingSdk::RecordException(const std::exception_ptr& exception) {
    AddTo(_journal, "Exception " + Engine::DescriptionOf(exception));
}

void CrashReportingSdk::SetUserId(const std::string& userId) {
    AddTo(_journal, "User " + userId);
}

}
