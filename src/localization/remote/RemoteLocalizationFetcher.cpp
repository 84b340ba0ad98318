#include "localization/remote/RemoteLocalizationFetcher.h"

#include "engine/tasks/Waits.h"
#include "foundation/downloads/HttpUtils.h"
#include "foundation/downloads/WebSafeRequest.h"
#include "localization/logging/LocalizationLogger.h"
#include "localization/remote/XMLUtils.h"

namespace QLCore::Localization {

using namespace Logging;
using Config::Localization::RawLocalization;
using ::Utils::HttpSafeRequest::WebSafeRequest;

RemoteLocalizationFetcher::RemoteLocalizationFetcher(const LocalizationSettings& settings)
    : _localizationSettings(&settings)
    , _connectionData(&settings.ConnectionData()) {}

Engine::Task<RawLocalization> RemoteLocalizationFetcher::FetchRawLocalization(
    std::string identifier, std::string language) {
    _successfulRequest.reset();
    try {
        const Engine::Ref<LocalizationCache> cache = GetCache(identifier, language);
        if (co_await cache->IsUpToDate()) {
            const RawLocalization stored = cache->StoredValue();
            // Parsed only for its exception: a copy that is not valid is downloaded again.
            (void)LocalizationMap::FromRawData(stored);
            LocalizationLogger::LogCacheHit();
            co_return stored;
        }
    } catch (const std::exception&) {
        LocalizationLogger::LogLocalizationError(
            {LocalizationErrorType::CouldNotReadCache, std::current_exception()});
    }
    LocalizationLogger::LogCacheMiss();
    co_return co_await DownloadLocalization(identifier, language);
}

RawLocalization RemoteLocalizationFetcher::FetchCacheLocalization(
    const std::string& identifier, const std::string& language) {
    return GetCache(identifier, language)->StoredValue();
}

void RemoteLocalizationFetcher::AllowCacheUpdate(const std::string& identifier, const std::string& language) {
    if (const auto request = std::exchange(_successfulRequest, std::nullopt))
        GetCache(identifier, language)->UpdateWith(*request);
}

Engine::Task<RawLocalization> RemoteLocalizationFetcher::DownloadLocalization(
    std::string identifier, std::string language) {
    for (int attempt = 0; attempt < MAX_RETRIES; ++attempt) {
        const auto request =
            Engine::Make<Engine::WebRequest>("GET", _connectionData->GetUrl(identifier, language));
        request->SetTimeout(REQUEST_TIMEOUT_SECONDS);
        const auto safeRequest =
            Engine::Make<WebSafeRequest>(request, _localizationSettings->_publicKey, true);
        co_await safeRequest->SendRequestAsync();
        if (::Utils::HttpUtils::HasConnectionError(*request)) {
            LocalizationLogger::LogRetriesUsedByRequest(RequestLocation::DownloadRemote, attempt + 1);
            LocalizationLogger::LogFailedRequest(RequestLocation::DownloadRemote, request->ResponseCode(),
                request->Result(), request->Error());
            const int delay =
                std::min(RETRY_BASE_DELAY_MILLISECONDS << attempt, RETRY_MAX_DELAY_MILLISECONDS);
            co_await Engine::Delay(delay / 1000.0);
            continue;
        }
        if (safeRequest->IsChecksumError() || safeRequest->IsSignatureError())
            continue;
        const std::string content = request->Text();
        if (!Utils::XMLUtils::IsXMLValid(content))
            continue;
        _successfulRequest = {request->ResponseHeader(LocalizationCache::CONTENT_HASH_HEADER), content};
        co_return RawLocalization{identifier, content};
    }
    throw Engine::IoError("Localization Download has failed ");
}

Engine::Ref<LocalizationCache> RemoteLocalizationFetcher::GetCache(
    const std::string& identifier, const std::string& language) {
    for (const Engine::Ref<LocalizationCache>& cache : _localizationCaches) {
        if (cache->Identifier() == identifier && cache->Language() == language)
            return cache;
    }
    return _localizationCaches.emplace_back(
        Engine::Make<LocalizationCache>(language, _connectionData->GetUrl(identifier, language), identifier));
}

}
