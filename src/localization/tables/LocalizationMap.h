#pragma once

#include "engine/values/OrderedMap.h"

#include <optional>
#include <string>

namespace QLCore::Config::Localization {

// A table of one source as XML text. The content may be missing.
struct RawLocalization {
    std::string Identifier;
    std::optional<std::string> Content;
};

}

namespace QLCore::Localization {

// Texts by key. A backslash and an n in a text stand for a line break.
class LocalizationMap {
public:
    // Each child of the root element is an entry: its attribute "name" is the key, all text in it the value.
    // If a key occurs several times, the last entry counts. Missing content gives an empty map. Throws
    // FormatError if the content is not XML.
    static LocalizationMap FromRawData(const Config::Localization::RawLocalization& raw);

    // Copies all entries of another map, and replaces texts under the same keys.
    void Include(const LocalizationMap& other);

    // Copies only the entries whose keys this map lacks.
    void AddMissingKeys(const LocalizationMap& other);

    bool ContainsKey(std::string_view key) const { return _entriesMap.Contains(key); }

    // The text under the key, or none.
    const std::string* TryGetValue(std::string_view key) const { return _entriesMap.Find(key); }

    // Throws KeyNotFoundError for an unknown key.
    const std::string& operator[](std::string_view key) const { return _entriesMap.At(key); }

    void Set(std::string key, std::string text) { _entriesMap.Set(std::move(key), std::move(text)); }

    const Engine::OrderedMap<std::string, std::string>& EntriesMap() const { return _entriesMap; }

    std::string ToDebugString() const;

private:
    Engine::OrderedMap<std::string, std::string> _entriesMap;
};

}
