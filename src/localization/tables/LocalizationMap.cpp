#include "localization/tables/LocalizationMap.h"

#include "engine/values/Text.h"

#include <pugixml.hpp>

namespace QLCore::Localization {

namespace {

void AddText(const pugi::xml_node& node, std::string& text) {
    text += node.value();
    for (const pugi::xml_node& child : node.children())
        AddText(child, text);
}

}

LocalizationMap LocalizationMap::FromRawData(const Config::Localization::RawLocalization& raw) {
    LocalizationMap map;
    if (!raw.Content)
        return map;
    pugi::xml_document document;
    // Blanks between two words may be all the text there is at that place.
    const pugi::xml_parse_result result = document.load_buffer(raw.Content->data(), raw.Content->size(),
        pugi::parse_default | pugi::parse_ws_pcdata, pugi::encoding_utf8);
    if (!result)
        throw Engine::FormatError(Engine::Format(
            "The table '{0}' is no XML: {1} at {2}.", raw.Identifier, result.description(), result.offset));
    for (const pugi::xml_node& entry : document.document_element().children()) {
        const std::string key = entry.attribute("name").value();
        if (key.empty())
            continue;
        std::string text;
        AddText(entry, text);
        map.Set(key, std::move(text));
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
