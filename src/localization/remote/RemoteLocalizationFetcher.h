#pragma once

#include "localization/remote/LocalizationCache.h"

namespace QLCore::Localization {

// Gets the newest table of a source: the copy on the device if the server has no other one, else a download.
class RemoteLocalizationFetcher final : public Engine::Counted {
public:
    static constexpr int REQUEST_TIMEOUT_SECONDS = 10;
    static constexpr int RETRY_BASE_DELAY_MILLISECONDS = 500;
    static constexpr int RETRY_MAX_DELAY_MILLISECONDS = 4000;
    static constexpr int MAX_RETRIES = 3;

    explicit RemoteLocalizationFetcher(const LocalizationSettings& settings);

    // Fails if there is neither.
    Engine::Task<Config::Localization::RawLocalization> FetchRawLocalization(
        std::string identifier, std::string language);

    // The copy on the device, however old.
    Config::Localization::RawLocalization FetchCacheLocalization(
        const std::string& identifier, const std::string& language);

    // Stores what the latest fetch has downloaded: to be called once the table has proved readable.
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
