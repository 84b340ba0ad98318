#pragma once

#include "foundation/services/ServiceLocator.h"

#include <string>

namespace Quenlow::Zimbary::Localization {

// Names a text that the game shows: a key of the tables, and the English text to show if they lack the key.
class LocalizationKey {
public:
    LocalizationKey() = default;

    LocalizationKey(std::string key, std::string fallback)
        : _key(std::move(key))
        , _fallback(std::move(fallback)) {}

    const std::string& Key() const { return _key; }

    const std::string& Fallback() const { return _fallback; }

    bool IsValid() const { return !_key.empty(); }

    // The text in the user's language, from the registered LocalizationSystem. The parameters are the values
    // for its placeholders, or one list of texts.
    template <class... Parameters>
    std::string Localize(const Parameters&... parameters) const;

    std::string ToString() const { return "[" + _key + ", Fallback=" + _fallback + "]"; }

private:
    std::string _key;
    std::string _fallback;
};

}

#include "localization/LocalizationSystem.h"
