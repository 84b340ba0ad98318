#include "localization/LocalizationImporter.h"

#include "localization/logging/LocalizationLogger.h"

namespace QLCore::Localization {

using namespace Logging;

LocalizationImporter::LocalizationImporter(const LocalizationSettings& settings)
    : _fetcher(Engine::Make<RemoteLocalizationFetcher>(settings))
    , _embeddedLocalizationData(settings._embeddedLocalizationData) {}

LocalizationMap LocalizationImporter::ImportEmbeddedLocalization(
    const std::string& identifier, const std::string& language) const {
    return LocalizationMap::FromRawData(
        _embeddedLocalizationData->FetchRawLocalization(identifier, language));
}

Engine::Task<LocalizationMap> LocalizationImporter::ImportUpdatedLocalization(
    std::string identifier, std::string language) {
    try {
        LocalizationMap map =
            LocalizationMap::FromRawData(co_await _fetcher->FetchRawLocalization(identifier, language));
        _fetcher->AllowCacheUpdate(identifier, language);
        co_return map;
    } catch (const std::exception&) {
        LocalizationLogger::LogRemoteFallbackUsage();
        LocalizationLogger::LogLocalizationError(
            {LocalizationErrorType::CouldNotImportRemoteLocalization, std::current_exception()});
    }
    co_return LocalizationMap::FromRawData(_fetcher->FetchCacheLocalization(identifier, language));
}

}
