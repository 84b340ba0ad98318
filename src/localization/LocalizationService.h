#pragma once

#include "localization/tables/LocalizationSettings.h"

namespace QLCore::Localization {

class LocalizationImporter;

// The texts of the game in one language, merged from all sources: first from the built-in tables, then from
// newer ones as they arrive. The game reads them through LocalizationSystem.
class LocalizationService final : public Engine::Counted {
public:
    static constexpr int MAX_UPDATE_RETRIES = 3;

    // If set, this is called instead of the usual update to newer tables.
    Engine::Callback<Engine::Task<bool>()> LocalizationResolverOverride;

    explicit LocalizationService(const LocalizationSettings& settings);

    // The game's shared instance, created from the settings at first use.
    static Engine::Ref<LocalizationService> Instance();

    // Merges the built-in tables of the language. The first call also starts the search for newer tables. A
    // failure is logged; tables that were merged before it stay.
    void TryInitializeLocalizationMap(const std::string& language);

    // Completes when the search for newer tables has ended. All callers share one search.
    Engine::Task<bool> WaitForCompletedLocalization();

    // The text under the key. If there is none, this logs an error and returns the fallback as it is.
    std::string TryGetLocalizedString(std::string_view key, std::string_view fallbackText) const;
    std::string TryGetLocalizedStringWithSilentFail(
        std::string_view key, std::string_view fallbackText) const;

    // The keys of the entries that GetLocalizationsByFilter finds.
    std::vector<std::string> GetLocalizedIdsByFilter(std::string_view filter) const;
    // The texts of the entries that GetLocalizationsByFilter finds.
    std::vector<std::string> GetLocalizedStringsByFilter(std::string_view filter) const;
    // The entries whose text contains the filter, in upper or lower case. The filter itself must be in lower
    // case.
    Engine::OrderedMap<std::string, std::string> GetLocalizationsByFilter(std::string_view filter) const;
    // Like GetLocalizedStringsByFilter, for one source. Throws KeyNotFoundError if its table was never
    // merged.
    std::vector<std::string> GetLocalizedStringsByFilterByMap(
        std::string_view filter, const std::string& mapIdentifier) const;
    // All entries of one source. Throws KeyNotFoundError if its table was never merged.
    const Engine::OrderedMap<std::string, std::string>& GetLocalizationMapById(
        const std::string& mapIdentifier) const;

    std::vector<std::string> GetSupportedLanguages() const { return _settings->SupportedLanguages(); }

private:
    void StartResolution();
    Engine::Task<bool> ResolveLocalizationWithFallback();
    Engine::Task<bool> DispatchLocalizationUpdateWithRetry();
    Engine::Task<bool> TryUpdateLocalizationAsync();
    void SetMissingKeysToFallback();
    // Merges a source's table into the common map, and stores it under the source's identifier.
    void MergeTable(const std::string& identifier, LocalizationMap map);

    const Engine::Ref<const LocalizationSettings> _settings;
    const Engine::Ref<LocalizationImporter> _importer;
    LocalizationMap _localizationMap;
    Engine::OrderedMap<std::string, LocalizationMap> _localizationMaps;
    std::string _currentLanguage;
    Engine::Task<bool> _completedLocalizationTask;
};

}
