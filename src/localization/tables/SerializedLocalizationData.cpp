/*
 * Holds the built-in tables and finds them by source, then by language. The language list is
 * derived whenever the tables are replaced, so the two stay in step.
 */
#include "localization/tables/SerializedLocalizationData.h"

#include "localization/logging/LocalizationLogger.h"

#include <ranges>

namespace QLCore::Localization {

using namespace Logging;

void SerializedLocalizationData::SetRawLocalization(std::vector<IdentifiedLanguageXMLPair> localizations) {
    _rawLocalizations = std::move(localizations);
    _supportedLanguages.clear();
    for (const IdentifiedLanguageXMLPair& source : _rawLocalizations) {
        for (const LanguageXMLPair& table : source.LanguageXMLPairList) {
            // Keeps the first occurrence of each code: sources with en, de and de, fr give en, de,
            // fr.
            if (std::ranges::find(_supportedLanguages, table.Language) == _supportedLanguages.end())
                _supportedLanguages.push_back(table.Language);
        }
    }
}

Config::Localization::RawLocalization SerializedLocalizationData::FetchRawLocalization(
    const std::string& identifier, const std::string& language) const {
    // Searching backwards lets the last source with the identifier win. If it lacks the language,
    // an earlier source with the same identifier is not tried.
    const auto latestFirst = _rawLocalizations | std::views::reverse;
    const auto source = std::ranges::find(latestFirst, identifier, &IdentifiedLanguageXMLPair::Identifier);
    if (source == latestFirst.end()) {
        const SupportedLanguageException failure(
            "Language " + language + " found no data in the embedded localization file");
        LocalizationLogger::LogLocalizationError(
            {LocalizationErrorType::LanguageNotFoundInEmbeddedFile, std::make_exception_ptr(failure)});
        throw failure;
    }
    const auto table = std::ranges::find(source->LanguageXMLPairList, language, &LanguageXMLPair::Language);
    if (table == source->LanguageXMLPairList.end())
        return {identifier, std::nullopt};
    return {identifier, table->XMLFile};
}

}
