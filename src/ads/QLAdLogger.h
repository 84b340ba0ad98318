#pragma once

#include <string>

namespace QLCore::Ads {

enum class QLAdLogLevel { Verbose, Exception, None };
enum class QLAdLogType { Warning, Exception, Info, Test };

// What the ads library writes to the log.
class QLAdLogger {
public:
    QLAdLogger() = delete;

    // Everything, only exceptions, or nothing. Everything until it is set.
    static QLAdLogLevel CurrentLevel();
    static void SetCurrentLevel(QLAdLogLevel level);

    // The tag names the part that writes.
    static void LogAd(QLAdLogType type, const std::string& message, const std::string& tag);
};

}
