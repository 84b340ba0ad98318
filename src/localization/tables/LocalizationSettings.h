#pragma once

#include "localization/tables/SerializedLocalizationData.h"

namespace QLCore::Localization {

// Where the texts of one source are downloaded from.
struct LocalizationSourceData {
    std::string identifier;
    // Ends with a slash.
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

// How the game comes to its texts. The first settings that are built are the ones that count.
class LocalizationSettings final : public Engine::DataAsset {
public:
    Engine::Handle<LocalizationConnectionData> _connectionData;
    // Whether the built-in tables are all there is.
    bool _skipRemote = false;
    Engine::Handle<SerializedLocalizationData> _embeddedLocalizationData;
    // The RSA key, in its XML form, that every downloaded table must be signed for.
    std::string _publicKey;

    // Throws MissingReferenceError before any settings have been built.
    static LocalizationSettings& Load();

    // Throws InvalidOperationError if there is none.
    const LocalizationConnectionData& ConnectionData() const;

    // The codes of the languages with a built-in table.
    std::vector<std::string> SupportedLanguages() const;

    void OnEnabled() override;
};

}
