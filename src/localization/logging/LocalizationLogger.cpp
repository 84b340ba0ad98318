#include "localization/logging/LocalizationLogger.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "localization/logging/DefaultLocalizationLogHandler.h"

namespace QLCore::Localization::Logging {

namespace {

struct HandlerList {
    std::vector<Engine::Ref<ILocalizationLogHandler>> _handlers = {
        Engine::Make<DefaultLocalizationLogHandler>()};
};

auto& Handlers() {
    return Engine::Part<HandlerList>()._handlers;
}

template <class... Parameters, class... Arguments>
void NotifyHandlers(
    void (ILocalizationLogHandler::*operation)(Parameters...), const Arguments&... arguments) {
    for (const auto& handler : Handlers())
        Engine::Log::Guard([&] { (*handler.*operation)(arguments...); });
}

}

void LocalizationLogger::RegisterListener(Engine::Ref<ILocalizationLogHandler> handler) {
    Handlers().push_back(std::move(handler));
}

void LocalizationLogger::UnregisterListener(const Engine::Ref<ILocalizationLogHandler>& handler) {
    const auto found = std::ranges::find(Handlers(), handler);
    if (found != Handlers().end())
        Handlers().erase(found);
}

void LocalizationLogger::LogLocalizationError(const LocalizationError& localizationError) {
    NotifyHandlers(&ILocalizationLogHandler::HandleLocalizationError, localizationError);
}

void LocalizationLogger::LogFailedRequest(RequestLocation requestLocation, long responseCode,
    Engine::WebResult requestResult, const std::string& errorMessage) {
    NotifyHandlers(&ILocalizationLogHandler::HandleLocalizationFailedRequest, requestLocation, responseCode,
        requestResult, errorMessage);
}

void LocalizationLogger::LogRetriesUsedByRequest(RequestLocation requestLocation, int retryCount) {
    NotifyHandlers(&ILocalizationLogHandler::HandleRetriesUsed, requestLocation, retryCount);
}

void LocalizationLogger::LogCacheHit() {
    NotifyHandlers(&ILocalizationLogHandler::HandleCacheHit);
}

void LocalizationLogger::LogCacheMiss() {
    NotifyHandlers(&ILocalizationLogHandler::HandleCacheMiss);
}

void LocalizationLogger::LogRemoteFallbackUsage() {
    NotifyHandlers(&ILocalizationLogHandler::HandleFallbackUsage);
}

}
