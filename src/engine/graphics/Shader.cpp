#include "engine/graphics/Shader.h"

namespace Engine {

Shader::Shader(std::string name, ShaderKind kind,
    std::vector<std::pair<std::string, ShaderPropertyType>> table, std::string code)
    : _kind(kind)
    , _code(std::move(code)) {
    SetName(std::move(name));
    for (auto& [property, type] : table) {
        const int id = ShaderPropertyId(property);
        _properties.push_back({std::move(property), id, type});
    }
}

bool Shader::HasProperty(int id) const {
    return std::ranges::find(_properties, id, &ShaderProperty::NameId) != _properties.end();
}

bool ShaderGlobals::IsKeywordEnabled(std::string_view keyword) const {
    return std::ranges::find(_keywords, keyword) != _keywords.end();
}

void ShaderGlobals::SetKeyword(std::string_view keyword, bool isEnabled) {
    if (isEnabled == IsKeywordEnabled(keyword))
        return;
    if (isEnabled)
        _keywords.emplace(std::ranges::upper_bound(_keywords, keyword), keyword);
    else
        std::erase(_keywords, keyword);
}

}
