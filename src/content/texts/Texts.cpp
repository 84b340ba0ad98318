#include "content/texts/Texts.h"

#include "localization/LocalizationKey.h"

namespace Content {

using namespace QLCore::Localization;

namespace {

void BuildConnectionData(LocalizationConnectionData& data) {
    data.localizationSource = {{"main", "http://127.0.0.1:8600/"}};
}

void BuildTables(SerializedLocalizationData& data) {
    data.SetRawLocalization({{"main", {{"en", EnglishTexts}, {"pt", PortugueseTexts}, {"es", SpanishTexts},
                                          {"tr", TurkishTexts}, {"id", IndonesianTexts}}}});
}

}

void BuildLocalizationSettings(LocalizationSettings& settings) {
    settings._connectionData = Engine::AssetOf(BuildConnectionData);
    settings._embeddedLocalizationData = Engine::AssetOf(BuildTables);
    settings._skipRemote = true;
}

std::string Localized(const char* key) {
    return Quenlow::Zimbary::Localization::LocalizationKey(key, key).Localize();
}

}
