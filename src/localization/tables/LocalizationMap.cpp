/*
 * Turns the XML of one source into a table of texts and merges such tables. The merges differ in
 * who wins a shared key: if this map holds 1 and the other 2, Include leaves 2 and AddMissingKeys
 * leaves 1.
 */
#include "localization/tables/LocalizationMap.h"

#include "engine/values/Text.h"
#include "engine/values/Xml.h"

namespace QLCore::Localization {

LocalizationMap LocalizationMap::FromRawData(const Config::Localization::RawLocalization& raw) {
    LocalizationMap map;
    if (!raw.Content)
        return map;
    for (Engine::XmlDocument::Element& entry : Engine::ParseXml(*raw.Content).Elements) {
        // An entry whose name is empty is skipped without an error.
        if (std::string key = entry.Attribute("name"); !key.empty())
            map.Set(std::move(key), std::move(entry.Text));
    }
    return map;
}

void LocalizationMap::Include(const LocalizationMap& other) {
    for (const auto& [key, text] : other._entriesMap)
        _entriesMap.Set(key, text);
}

void LocalizationMap::AddMissingKeys(const LocalizationMap& other) {
    for (const auto& [key, text] : other._entriesMap)
        _entriesMap.TryAdd(key, text);
}

std::string LocalizationMap::ToDebugString() const {
    std::vector<std::string> entries;
    for (const auto& [key, text] : _entriesMap)
        entries.push_back(key + ": " + text);
    return Engine::Join("\n \n", entries);
}

}
