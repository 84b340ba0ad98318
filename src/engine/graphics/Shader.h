#pragma once

#include "engine/graphics/ShaderValues.h"

#include <string>
#include <vector>

namespace Engine {

enum class ShaderPropertyType { Color, Float, Texture };

struct ShaderProperty {
    std::string Name;
    int NameId = 0;
    ShaderPropertyType Type = ShaderPropertyType::Float;
};

// How the surfaces of a shader are drawn.
enum class ShaderKind {
    Lit,    // lit by the sun and the ambient light
    Unlit,  // in their own colours
    Screen, // on a screen or in a draw list
    Decal,  // over what has been drawn within a box
    Sky,    // behind everything
};

// Defines how surfaces look: a table of properties and GLSL code that uses them. The code is the body of a
// function that changes a `Surface s` and reads each property under its name. The surface has Coordinates,
// Position, Normal and Color, the light that reaches it as Sun and Ambient, and a Glow of its own. Shaders of
// kind Screen need the texture "_MainTex".
class Shader final : public Object {
public:
    Shader(std::string name, ShaderKind kind, std::vector<std::pair<std::string, ShaderPropertyType>> table,
        std::string code);

    ShaderKind Kind() const { return _kind; }

    const std::vector<ShaderProperty>& Properties() const { return _properties; }

    bool HasProperty(int id) const;

    const std::string& Code() const { return _code; }

    // The values of properties that are set nowhere else; see ShaderValues.
    ShaderValues& Defaults() { return _defaults; }

    const ShaderValues& Defaults() const { return _defaults; }

    // The cost of the shader's details. If the global limit allows them, DETAILED is defined in its code.
    int Detail() const { return _detail; }

    void SetDetail(int detail) { _detail = detail; }

private:
    ShaderKind _kind;
    std::vector<ShaderProperty> _properties;
    std::string _code;
    ShaderValues _defaults;
    int _detail = 0;
};

// Values and keywords that all shaders share: Part<ShaderGlobals>(). Each enabled keyword is defined in the
// code of shaders. Lit shaders receive shadows while "RECEIVE_SHADOW" is enabled, which is the default.
class ShaderGlobals : public ShaderValues {
public:
    bool IsKeywordEnabled(std::string_view keyword) const;
    void SetKeyword(std::string_view keyword, bool isEnabled);

    const std::vector<std::string>& Keywords() const { return _keywords; }

    // Shaders whose Detail is higher are compiled without DETAILED.
    int DetailLimit() const { return _detailLimit; }

    void SetDetailLimit(int limit) { _detailLimit = limit; }

private:
    // In alphabetical order.
    std::vector<std::string> _keywords{"RECEIVE_SHADOW"};
    int _detailLimit = 1000;
};

}
