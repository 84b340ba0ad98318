#pragma once

#include "localization/tables/LocalizationSettings.h"

namespace Content {

// The built-in tables of the source "main": one entry for each text that the game shows, with a key that no
// code changes.
extern const char* const EnglishTexts;
extern const char* const PortugueseTexts;
extern const char* const SpanishTexts;
extern const char* const TurkishTexts;
extern const char* const IndonesianTexts;

// Where the game's texts come from. Without a content server it makes do with the built-in ones.
void BuildLocalizationSettings(QLCore::Localization::LocalizationSettings& settings);

// The text under the key, in the player's language: for screens, which are built when they are first shown.
std::string Localized(const char* key);

}
