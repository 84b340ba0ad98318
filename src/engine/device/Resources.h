#pragma once

#include "engine/values/Bytes.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Texts and other files that are built into the game, by name: Part<Resources>().
class Resources {
public:
    // Adds a resource, or replaces it.
    void Add(std::string name, std::string content) { _contents[std::move(name)] = std::move(content); }

    bool Has(std::string_view name) const { return _contents.contains(name); }

    // The resource, or none.
    std::optional<std::string> Text(std::string_view name) const;
    std::optional<Bytes> Data(std::string_view name) const;

private:
    std::map<std::string, std::string, std::less<>> _contents;
};

}
