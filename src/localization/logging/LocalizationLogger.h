#pragma once

#include "localization/logging/ILocalizationLogHandler.h"

namespace QLCore::Localization::Logging {

// Notifies all registered handlers, in order of registration. A DefaultLocalizationLogHandler is registered
// from the start. If a handler fails, the failure is logged and the others are still called.
class LocalizationLogger {
public:
    LocalizationLogger() = delete;

    // A handler that is registered twice is called twice.
    static void RegisterListener(Engine::Ref<ILocalizationLogHandler> handler);

    // Removes the handler's first registration, if there is one.
    static void UnregisterListener(const Engine::Ref<ILocalizationLogHandler>& handler);

    static void LogLocalizationError(const LocalizationError& localizationError);
    static void LogFailedRequest(RequestLocation requestLocation, long responseCode,
        Engine::WebResult requestResult, const std::string& errorMessage);
    static void LogRetriesUsedByRequest(RequestLocation requestLocation, int retryCount);
    static void LogCacheHit();
    static void LogCacheMiss();
    static void LogRemoteFallbackUsage();
};

}
