#pragma once

#include "engine/scene/DataAsset.h"
#include "localization/tables/LocalizationMap.h"

namespace QLCore::Localization {

struct LanguageXMLPair {
    std::string Language;
    std::string XMLFile;
};

// The tables of one source, as they are authored.
struct IdentifiedLanguageXMLPair {
    std::string Identifier;
    std::vector<LanguageXMLPair> LanguageXMLPairList;
};

// Thrown for a source that has no built-in tables.
class SupportedLanguageException final : public Engine::Error {
public:
    using Error::Error;
};

// The tables that are built into the game.
class SerializedLocalizationData final : public Engine::DataAsset {
public:
    // Replaces all tables.
    void SetRawLocalization(std::vector<IdentifiedLanguageXMLPair> localizations);

    // The source's table for the language; its content is missing if there is none. An unknown source is
    // logged and throws SupportedLanguageException.
    Config::Localization::RawLocalization FetchRawLocalization(
        const std::string& identifier, const std::string& language) const;

    // The code of every language that some source has, in the order of the tables.
    const std::vector<std::string>& SupportedLanguages() const { return _supportedLanguages; }

private:
    std::vector<IdentifiedLanguageXMLPair> _rawLocalizations;
    std::vector<std::string> _supportedLanguages;
};

}
