#pragma once

#include "localization/tables/LocalizationSettings.h"

namespace QLCore::Localization {

class LocalizationImporter;

// The texts of the game in one language, merged from all sources: first from the built-in tables, then from
// newer ones as they arrive. The game asks through LocalizationSystem.
class LocalizationService final : public Engine::Counted {
public:
    static constexpr int MAX_UPDATE_RETRIES = 3;

    // Takes the place of the usual way to newer tables.
    Engine::Callback<Engine::Task<bool>()> LocalizationResolverOverride;

    explicit LocalizationService(const LocalizationSettings& settings);

    // The one service of the game, made from the settings at first use.
    static Engine::Ref<LocalizationService> Instance();

    // Takes in the built-in tables of the language, and begins to look for newer ones the first time.
    // Failures are logged; what came before them counts.
    void TryInitializeLocalizationMap(const std::string& language);

    // Ends when newer tables have been looked for, once for all who wait.
    Engine::Task<bool> WaitForCompletedLocalization();

    // The text under the key, or else the fallback as it is, and a line in the log.
    std::string TryGetLocalizedString(std::string_view key, std::string_view fallbackText) const;
    std::string TryGetLocalizedStringWithSilentFail(
        std::string_view key, std::string_view fallbackText) const;

    // Entries whose text contains the filter, which is in lower case. Those of one source throw
    // KeyNotFoundError if it was never taken in.
    std::vector<std::string> GetLocalizedIdsByFilter(std::string_view filter) const;
    std::vector<std::string> GetLocalizedStringsByFilter(std::string_view filter) const;
    Engine::OrderedMap<std::string, std::string> GetLocalizationsByFilter(std::string_view filter) const;
    std::vector<std::string> GetLocalizedStringsByFilterByMap(
        std::string_view filter, const std::string& mapIdentifier) const;
    const Engine::OrderedMap<std::string, std::string>& GetLocalizationMapById(
        const std::string& mapIdentifier) const;

    std::vector<std::string> GetSupportedLanguages() const { return _settings->SupportedLanguages(); }

private:
    void StartResolution();
    Engine::Task<bool> ResolveLocalizationWithFallback();
    Engine::Task<bool> DispatchLocalizationUpdateWithRetry();
    Engine::Task<bool> TryUpdateLocalizationAsync();
    void SetMissingKeysToFallback();
    // Merges a source's table and keeps it as that source's own.
    void Take(const std::string& identifier, LocalizationMap map);

    const Engine::Ref<const LocalizationSettings> _settings;
    const Engine::Ref<LocalizationImporter> _importer;
    LocalizationMap _localizationMap;
    Engine::OrderedMap<std::string, LocalizationMap> _localizationMaps;
    std::string _currentLanguage;
    Engine::Task<bool> _completedLocalizationTask;
};

}
