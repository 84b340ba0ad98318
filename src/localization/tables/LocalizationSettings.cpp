/*
 * Makes one settings asset reachable from everywhere and derives table addresses. OnEnabled puts
 * the asset into a shared handle that Load dereferences, so an asset must be enabled before Load
 * is called.
 */
#include "localization/tables/LocalizationSettings.h"

namespace QLCore::Localization {

namespace {

struct RegisteredSettings {
    Engine::Handle<LocalizationSettings> Instance;
};

}

std::string LocalizationConnectionData::GetUrl(const std::string& id, const std::string& language) const {
    // An unknown id gives an address without a base instead of an error: "menu" and "en" become
    // production/menu/en.xml.
    const auto source = std::ranges::find(localizationSource, id, &LocalizationSourceData::identifier);
    const std::string base = source == localizationSource.end() ? "" : source->url;
    return base + std::string(ENVIRONMENT_URL_SUFIX) + id + "/" + language + ".xml";
}

LocalizationSettings& LocalizationSettings::Load() {
    return *Engine::Part<RegisteredSettings>().Instance;
}

void LocalizationSettings::OnEnabled() {
    Engine::Handle<LocalizationSettings>& instance = Engine::Part<RegisteredSettings>().Instance;
    // Later assets leave the handle alone while it is set.
    if (!instance)
        instance = this;
}

const LocalizationConnectionData& LocalizationSettings::ConnectionData() const {
    if (!_connectionData)
        throw Engine::InvalidOperationError("No connection data assigned.");
    return *_connectionData;
}

std::vector<std::string> LocalizationSettings::SupportedLanguages() const {
    return _embeddedLocalizationData ? _embeddedLocalizationData->SupportedLanguages()
                                     : std::vector<std::string>();
}

}
