#pragma once

#include "localization/remote/LocalizationCache.h"

namespace QLCore::Localization {

// Fetches the newest table of a source: the cached copy if it is up to date, or else a download.
class RemoteLocalizationFetcher final : public Engine::Counted {
public:
    static constexpr int REQUEST_TIMEOUT_SECONDS = 10;
    static constexpr int RETRY_BASE_DELAY_MILLISECONDS = 500;
    static constexpr int RETRY_MAX_DELAY_MILLISECONDS = 4000;
    static constexpr int MAX_RETRIES = 3;

    explicit RemoteLocalizationFetcher(const LocalizationSettings& settings);

    // Fails if the table can neither be read from the cache nor downloaded.
    Engine::Task<Config::Localization::RawLocalization> FetchRawLocalization(
        std::string identifier, std::string language);

    // The cached copy, even if it is outdated.
    Config::Localization::RawLocalization FetchCacheLocalization(
        const std::string& identifier, const std::string& language);

    // Stores the table that the latest fetch has downloaded. To be called once the table has been parsed
    // successfully.
    void AllowCacheUpdate(const std::string& identifier, const std::string& language);

private:
    Engine::Task<Config::Localization::RawLocalization> DownloadLocalization(
        std::string identifier, std::string language);
    Engine::Ref<LocalizationCache> GetCache(const std::string& identifier, const std::string& language);

    std::vector<Engine::Ref<LocalizationCache>> _localizationCaches;
    const Engine::Ref<const LocalizationSettings> _localizationSettings;
    const Engine::Ref<const LocalizationConnectionData> _connectionData;
    std::optional<CacheUpdateRequest> _successfulRequest;
};

}
