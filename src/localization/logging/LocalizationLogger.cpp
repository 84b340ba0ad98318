#include "localization/logging/LocalizationLogger.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "localization/logging/DefaultLocalizationLogHandler.h"

namespace QLCore::Localization::Logging {

namespace {

struct Listeners {
    std::vector<Engine::Ref<ILocalizationLogHandler>> _listeners = {
        Engine::Make<DefaultLocalizationLogHandler>()};
};

auto& All() {
    return Engine::Part<Listeners>()._listeners;
}

template <class... Parameters, class... Arguments>
void Tell(void (ILocalizationLogHandler::*operation)(Parameters...), const Arguments&... arguments) {
    for (const auto& handler : All())
        Engine::Log::Guard([&] { (*handler.*operation)(arguments...); });
}

}

void LocalizationLogger::RegisterListener(Engine::Ref<ILocalizationLogHandler> handler) {
    All().push_back(std::move(handler));
}

void LocalizationLogger::UnregisterListener(const Engine::Ref<ILocalizationLogHandler>& handler) {
    const auto found = std::ranges::find(All(), handler);
    if (found != All().end())
        All().erase(found);
}

void LocalizationLogger::LogLocalizationError(const LocalizationError& localizationError) {
    Tell(&ILocalizationLogHandler::HandleLocalizationError, localizationError);
}

void LocalizationLogger::LogFailedRequest(RequestLocation requestLocation, long responseCode,
    Engine::WebResult requestResult, const std::string& errorMessage) {
    Tell(&ILocalizationLogHandler::HandleLocalizationFailedRequest, requestLocation, responseCode,
        requestResult, errorMessage);
}

void LocalizationLogger::LogRetriesUsedByRequest(RequestLocation requestLocation, int retryCount) {
    Tell(&ILocalizationLogHandler::HandleRetriesUsed, requestLocation, retryCount);
}

void LocalizationLogger::LogCacheHit() {
    Tell(&ILocalizationLogHandler::HandleCacheHit);
}

void LocalizationLogger::LogCacheMiss() {
    Tell(&ILocalizationLogHandler::HandleCacheMiss);
}

void LocalizationLogger::LogRemoteFallbackUsage() {
    Tell(&ILocalizationLogHandler::HandleFallbackUsage);
}

}
