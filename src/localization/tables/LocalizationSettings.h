#pragma once

#include "localization/tables/SerializedLocalizationData.h"

namespace QLCore::Localization {

// Where the texts of one source are downloaded from.
struct LocalizationSourceData {
    std::string identifier;
    // The base address, which ends with a slash.
    std::string url;
};

// The sources of the game's texts, in the order in which they are merged.
class LocalizationConnectionData final : public Engine::DataAsset {
public:
    static constexpr std::string_view ENVIRONMENT_URL_SUFIX = "production/";

    std::vector<LocalizationSourceData> localizationSource;

    // The address of a table.
    std::string GetUrl(const std::string& id, const std::string& language) const;
};

// Where the game's texts come from. Load returns the first settings that were built.
class LocalizationSettings final : public Engine::DataAsset {
public:
    Engine::Handle<LocalizationConnectionData> _connectionData;
    // Whether only the built-in tables are used.
    bool _skipRemote = false;
    Engine::Handle<SerializedLocalizationData> _embeddedLocalizationData;
    // The public RSA key, in its XML form, that verifies the signature of every downloaded table.
    std::string _publicKey;

    // Throws MissingReferenceError before any settings have been built.
    static LocalizationSettings& Load();

    // Throws InvalidOperationError if no connection data is assigned.
    const LocalizationConnectionData& ConnectionData() const;

    // The codes of the languages with a built-in table.
    std::vector<std::string> SupportedLanguages() const;

    void OnEnabled() override;
};

}
