#include "localization/LocalizationService.h"

#include "engine/core/Log.h"
#include "engine/tasks/Waits.h"
#include "engine/values/Text.h"
#include "localization/LocalizationImporter.h"
#include "localization/logging/LocalizationLogger.h"

namespace QLCore::Localization {

using namespace Logging;

namespace {

struct SharedService {
    Engine::Ref<LocalizationService> Instance;
};

using Texts = Engine::OrderedMap<std::string, std::string>;

Texts Filter(const Texts& texts, std::string_view filter) {
    Texts found;
    for (const auto& [key, text] : texts) {
        if (Engine::Contains(Engine::ToLower(text), filter))
            found.Add(key, text);
    }
    return found;
}

std::string WithLineBreaks(const std::string& text) {
    return Engine::Contains(text, "\\n") ? Engine::ReplaceAll(text, "\\n", "\n") : text;
}

}

LocalizationService::LocalizationService(const LocalizationSettings& settings)
    : _settings(&settings)
    , _importer(Engine::Make<LocalizationImporter>(settings)) {}

Engine::Ref<LocalizationService> LocalizationService::Instance() {
    Engine::Ref<LocalizationService>& instance = Engine::Part<SharedService>().Instance;
    if (!instance)
        instance = Engine::Make<LocalizationService>(LocalizationSettings::Load());
    return instance;
}

void LocalizationService::TryInitializeLocalizationMap(const std::string& language) {
    std::string identifier;
    try {
        for (const LocalizationSourceData& source : _settings->ConnectionData().localizationSource) {
            identifier = source.identifier;
            _currentLanguage = language;
            MergeTable(identifier, _importer->ImportEmbeddedLocalization(identifier, language));
        }
    } catch (const std::exception&) {
        Engine::Log::Error("Localization Service\n" + identifier + " - " + language);
        LocalizationLogger::LogLocalizationError(
            {LocalizationErrorType::LocalizationErrorNotInitialized, std::current_exception()});
    }
    StartResolution();
}

Engine::Task<bool> LocalizationService::WaitForCompletedLocalization() {
    StartResolution();
    return _completedLocalizationTask;
}

void LocalizationService::StartResolution() {
    if (_completedLocalizationTask)
        return;
    // The task is stored first, so that code that runs inside the calls below sees that the search has
    // started.
    const Engine::TaskSource<bool> resolution;
    _completedLocalizationTask = resolution.Task();
    if (_settings->_skipRemote)
        resolution.TrySetResult(true);
    else
        resolution.Follow(LocalizationResolverOverride ? LocalizationResolverOverride()
                                                       : ResolveLocalizationWithFallback());
}

Engine::Task<bool> LocalizationService::ResolveLocalizationWithFallback() {
    if (!co_await DispatchLocalizationUpdateWithRetry())
        SetMissingKeysToFallback();
    co_return true;
}

Engine::Task<bool> LocalizationService::DispatchLocalizationUpdateWithRetry() {
    for (int attempt = 0; attempt < MAX_UPDATE_RETRIES; ++attempt) {
        if (co_await TryUpdateLocalizationAsync())
            co_return true;
        co_await Engine::Delay(1 << attempt);
    }
    co_return false;
}

Engine::Task<bool> LocalizationService::TryUpdateLocalizationAsync() {
    std::string identifier;
    try {
        for (const LocalizationSourceData& source : _settings->ConnectionData().localizationSource) {
            identifier = source.identifier;
            MergeTable(
                identifier, co_await _importer->ImportUpdatedLocalization(identifier, _currentLanguage));
        }
        co_return true;
    } catch (const std::exception&) {
        Engine::Log::Error("Localization Service\n" + identifier + " - " + _currentLanguage);
        LocalizationLogger::LogLocalizationError(
            {LocalizationErrorType::CouldNotUpdateLocalizationAsync, std::current_exception()});
    }
    co_return false;
}

void LocalizationService::SetMissingKeysToFallback() {
    _localizationMap.AddMissingKeys(_importer->ImportEmbeddedLocalization("main", "en"));
}

void LocalizationService::MergeTable(const std::string& identifier, LocalizationMap map) {
    _localizationMap.Include(map);
    _localizationMaps.Set(identifier, std::move(map));
}

std::string LocalizationService::TryGetLocalizedString(
    std::string_view key, std::string_view fallbackText) const {
    if (const std::string* text = _localizationMap.TryGetValue(key))
        return WithLineBreaks(*text);
    const std::string message = "Localization key '" + std::string(key) + "' not found in the dictionary";
    LocalizationLogger::LogLocalizationError({LocalizationErrorType::LocalizationEntryNotFound,
        std::make_exception_ptr(Engine::KeyNotFoundError(message)), message});
    return std::string(fallbackText);
}

std::string LocalizationService::TryGetLocalizedStringWithSilentFail(
    std::string_view key, std::string_view fallbackText) const {
    const std::string* text = _localizationMap.TryGetValue(key);
    return text ? WithLineBreaks(*text) : std::string(fallbackText);
}

std::vector<std::string> LocalizationService::GetLocalizedIdsByFilter(std::string_view filter) const {
    return GetLocalizationsByFilter(filter).Keys();
}

std::vector<std::string> LocalizationService::GetLocalizedStringsByFilter(std::string_view filter) const {
    return GetLocalizationsByFilter(filter).Values();
}

Texts LocalizationService::GetLocalizationsByFilter(std::string_view filter) const {
    return Filter(_localizationMap.EntriesMap(), filter);
}

std::vector<std::string> LocalizationService::GetLocalizedStringsByFilterByMap(
    std::string_view filter, const std::string& mapIdentifier) const {
    return Filter(GetLocalizationMapById(mapIdentifier), filter).Values();
}

const Texts& LocalizationService::GetLocalizationMapById(const std::string& mapIdentifier) const {
    return _localizationMaps.At(mapIdentifier).EntriesMap();
}

}
