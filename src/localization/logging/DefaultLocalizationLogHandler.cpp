#include "localization/logging/DefaultLocalizationLogHandler.h"

#include "engine/core/Log.h"
#include "engine/values/Format.h"

namespace QLCore::Localization::Logging {

using Engine::Format;
using Engine::Log;

void DefaultLocalizationLogHandler::HandleLocalizationError(const LocalizationError& localizationError) {
    Log::Exception(localizationError.Exception);
}

void DefaultLocalizationLogHandler::HandleLocalizationFailedRequest(
    RequestLocation requestLocation, long responseCode, Engine::WebResult, const std::string& errorMessage) {
    Log::Error(Format("{0}[Request - {1}] Failed with status code {2} and message: {3}", LOCALIZATION_TAG,
        requestLocation, responseCode, errorMessage));
}

void DefaultLocalizationLogHandler::HandleRetriesUsed(RequestLocation requestLocation, int retryCount) {
    Log::Info(Format(
        "{0}[Request - {1}] Finished after {2} retries.", LOCALIZATION_TAG, requestLocation, retryCount));
}

void DefaultLocalizationLogHandler::HandleFallbackUsage() {
    Log::Info("[Localization] Using fallback");
}

void DefaultLocalizationLogHandler::HandleCacheMiss() {
    Log::Info("[Localization] Cache is not up to date and will be updated with the remote localization.");
}

void DefaultLocalizationLogHandler::HandleCacheHit() {
    Log::Info("[Localization]  Cache is up to date and will be used to build the localization map.");
}

}
