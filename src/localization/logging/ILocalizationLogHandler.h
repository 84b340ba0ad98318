#pragma once

#include "engine/device/Http.h"
#include "localization/logging/LocalizationError.h"

namespace QLCore::Localization::Logging {

// The purpose of a request.
enum class RequestLocation { DownloadRemote = 0, CacheValidation = 1 };

// Is notified of events and errors while texts are loaded and looked up.
class ILocalizationLogHandler : public Engine::Counted {
public:
    virtual void HandleLocalizationError(const LocalizationError& localizationError) = 0;
    virtual void HandleLocalizationFailedRequest(RequestLocation requestLocation, long responseCode,
        Engine::WebResult requestResult, const std::string& errorMessage) = 0;
    virtual void HandleRetriesUsed(RequestLocation requestLocation, int retryCount) = 0;
    virtual void HandleFallbackUsage() = 0;
    virtual void HandleCacheMiss() = 0;
    virtual void HandleCacheHit() = 0;
};

}
