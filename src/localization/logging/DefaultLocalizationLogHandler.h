#pragma once

#include "localization/logging/ILocalizationLogHandler.h"

namespace QLCore::Localization::Logging {

// Writes each notification to the engine's log.
class DefaultLocalizationLogHandler final : public ILocalizationLogHandler {
public:
    static constexpr std::string_view LOCALIZATION_TAG = "[Localization]";

    void HandleLocalizationError(const LocalizationError& localizationError) override;
    void HandleLocalizationFailedRequest(RequestLocation requestLocation, long responseCode,
        Engine::WebResult requestResult, const std::string& errorMessage) override;
    void HandleRetriesUsed(RequestLocation requestLocation, int retryCount) override;
    void HandleFallbackUsage() override;
    void HandleCacheMiss() override;
    void HandleCacheHit() override;
};

}
