#pragma once

#include <string>

namespace QLCore::Ads {

enum class QLAdLogLevel { Verbose, Exception, None };
enum class QLAdLogType { Warning, Exception, Info, Test };

// Writes the messages of the ads library to the log.
class QLAdLogger {
public:
    QLAdLogger() = delete;

    // Which messages are written: all (the default), only exceptions, or none.
    static QLAdLogLevel CurrentLevel();
    static void SetCurrentLevel(QLAdLogLevel level);

    // The tag names the part that writes.
    static void LogAd(QLAdLogType type, const std::string& message, const std::string& tag);
};

}
