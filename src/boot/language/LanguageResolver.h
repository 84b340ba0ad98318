#pragma once

#include "engine/core/Counted.h"

#include <string>
#include <vector>

namespace Quenlow::Zimbary::Localization {

// The codes of the languages.
namespace LanguageCodeConstants {

inline constexpr const char* ENGLISH = "en";
inline constexpr const char* PORTUGUESE = "pt";
inline constexpr const char* SPANISH = "es";
inline constexpr const char* BRITISH = "en-gb";
inline constexpr const char* FRENCH = "fr";
inline constexpr const char* GERMAN = "de";
inline constexpr const char* RUSSIAN = "ru";
inline constexpr const char* KOREAN = "ko";
inline constexpr const char* JAPANESE = "ja";
inline constexpr const char* TURKISH = "tr";
inline constexpr const char* INDONESIAN = "id";
inline constexpr const char* THAI = "th";
inline constexpr const char* MALAY = "ms";

}

// Chooses the language in which the game starts.
class ILanguageResolver {
public:
    virtual ~ILanguageResolver() = default;

    // Returns the language's code.
    virtual std::string Resolve() = 0;
};

// Uses the language that the device reports to the backend platform. If the game has no texts in that
// language, one of a few languages is chosen by the system's language.
class HurlonLanguageResolver final : public Engine::Counted, public ILanguageResolver {
public:
    explicit HurlonLanguageResolver(std::vector<std::string> supportedLanguages)
        : _supportedLanguages(std::move(supportedLanguages)) {}

    std::string Resolve() override;

    static std::string FallbackSystemLanguage();

private:
    const std::vector<std::string> _supportedLanguages;
};

class LanguageResolverFactory {
public:
    LanguageResolverFactory() = delete;

    static Engine::Ref<ILanguageResolver> CreateLanguageResolver(
        std::vector<std::string> supportedLanguages) {
        return Engine::Make<HurlonLanguageResolver>(std::move(supportedLanguages));
    }
};

}
