#pragma once

#include "engine/graphics/ShaderValues.h"

#include <string>
#include <vector>

namespace Engine {

enum class ShaderPropertyType { Color, Vector, Float, Matrix, Texture };

struct ShaderProperty {
    std::string Name;
    int NameId = 0;
    ShaderPropertyType Type = ShaderPropertyType::Float;
};

// How the surfaces of a shader are drawn.
enum class ShaderKind {
    Lit,    // in the light of the world
    Unlit,  // in their own colours
    Screen, // on a screen or in a draw list
    Decal,  // over what has been drawn within a box
    Sky,    // behind everything
};

// How surfaces look: a table of properties, and what is done with their values. The code is GLSL, the body of
// a function that changes a `Surface s` and reads each property under its name. The surface has Coordinates,
// Position, Normal and Color, the light that reaches it as Sun and Ambient, and a Glow of its own. Shaders of
// kind Screen need the texture "_MainTex".
class Shader final : public Object {
public:
    Shader(std::string name, ShaderKind kind, std::vector<std::pair<std::string, ShaderPropertyType>> table,
        std::string code);

    ShaderKind Kind() const { return _kind; }

    int PropertyCount() const { return static_cast<int>(_properties.size()); }

    // Throws ArgumentOutOfRangeError beyond the count.
    const ShaderProperty& Property(int index) const;

    const std::vector<ShaderProperty>& Properties() const { return _properties; }

    bool HasProperty(int id) const;

    const std::string& Code() const { return _code; }

    // The values that hold where nobody sets others.
    ShaderValues& Defaults() { return _defaults; }

    const ShaderValues& Defaults() const { return _defaults; }

    // How costly the shader's details are. If the global limit allows them, its code finds DETAILED defined.
    int Detail() const { return _detail; }

    void SetDetail(int detail) { _detail = detail; }

private:
    ShaderKind _kind;
    std::vector<ShaderProperty> _properties;
    std::string _code;
    ShaderValues _defaults;
    int _detail = 0;
};

// What all shaders share: Part<ShaderGlobals>(). The code of shaders finds each enabled keyword defined. Lit
// ones receive shadows as long as "RECEIVE_SHADOW" is enabled, as it is at first.
class ShaderGlobals : public ShaderValues {
public:
    bool IsKeywordEnabled(std::string_view keyword) const;
    void SetKeyword(std::string_view keyword, bool isEnabled);

    const std::vector<std::string>& Keywords() const { return _keywords; }

    void EnableKeyword(std::string_view keyword) { SetKeyword(keyword, true); }

    void DisableKeyword(std::string_view keyword) { SetKeyword(keyword, false); }

    // Shaders whose Detail is higher are compiled without DETAILED.
    int DetailLimit() const { return _detailLimit; }

    void SetDetailLimit(int limit) { _detailLimit = limit; }

private:
    // In order.
    std::vector<std::string> _keywords{"RECEIVE_SHADOW"};
    int _detailLimit = 1000;
};

}
