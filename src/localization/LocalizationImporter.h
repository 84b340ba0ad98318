#pragma once

#include "localization/remote/RemoteLocalizationFetcher.h"

namespace QLCore::Localization {

// Imports the table of one source: the built-in one, or the newest one that is available.
class LocalizationImporter final : public Engine::Counted {
public:
    explicit LocalizationImporter(const LocalizationSettings& settings);

    LocalizationMap ImportEmbeddedLocalization(
        const std::string& identifier, const std::string& language) const;

    // Falls back on the cached copy. Fails if that cannot be read either.
    Engine::Task<LocalizationMap> ImportUpdatedLocalization(std::string identifier, std::string language);

private:
    const Engine::Ref<RemoteLocalizationFetcher> _fetcher;
    const Engine::Handle<SerializedLocalizationData> _embeddedLocalizationData;
};

}
