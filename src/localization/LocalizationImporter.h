#pragma once

#include "localization/remote/RemoteLocalizationFetcher.h"

namespace QLCore::Localization {

// Gets the table of one source, either the built-in one or the newest that can be had.
class LocalizationImporter final : public Engine::Counted {
public:
    explicit LocalizationImporter(const LocalizationSettings& settings);

    LocalizationMap ImportEmbeddedLocalization(
        const std::string& identifier, const std::string& language) const;

    // Falls back on the copy on the device; fails if there is none that can be read.
    Engine::Task<LocalizationMap> ImportUpdatedLocalization(std::string identifier, std::string language);

private:
    const Engine::Ref<RemoteLocalizationFetcher> _fetcher;
    const Engine::Handle<SerializedLocalizationData> _embeddedLocalizationData;
};

}
