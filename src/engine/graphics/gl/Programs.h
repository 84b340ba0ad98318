#pragma once

#include "engine/graphics/gl/Textures.h"
#include "engine/graphics/Shader.h"

#include <map>

namespace Engine::Gl {

// The purposes of the texture units. A fragment shader can read 16 textures: 15 for its properties, and the
// shadow map. The other units are read by vertex shaders, or by shaders without shadows.
enum class Unit { Properties = 0, Shadows = 15, Bones = 16, Glyphs = 17, Depth = 18, Poses = 19 };

// The features with which a shader is compiled.
struct Variant {
    bool HasBones = false;
    bool HasBakedPoses = false;
    bool HasShadows = false;
    bool HasFog = false;
    // Whether everything outside of a rectangle is hidden.
    bool HasClip = false;
    // Whether only what scenery hides is drawn, as if it shone through.
    bool IsHidden = false;
    // Whether only depths are drawn, and no colours.
    bool IsDepthOnly = false;

    auto operator<=>(const Variant&) const = default;
};

// A compiled shader program.
class CompiledShader {
public:
    CompiledShader(const Shader& shader, const std::string& vertexCode, const std::string& fragmentCode);

    GLuint Program() const { return _program; }

    GLint LocationOf(const char* uniform) const { return glGetUniformLocation(_program, uniform); }

    // Sets the uniforms of the properties, each from the first source that has a value for it.
    void SetProperties(std::span<const ShaderValues* const> sources, Textures& textures) const;

    // Locations of the uniforms that are set for each draw call.
    GLint FirstBone = -1;
    GLint BoneCount = -1;
    GLint Placement = -1;
    GLint Clip = -1;
    GLint ToBox = -1;
    GLint Rest = -1;
    // The texture unit of "_MainTex".
    int MainTextureUnit = 0;
    // The property id of "_MainTex".
    int MainTextureId = 0;

private:
    struct Property {
        int Id;
        ShaderPropertyType Type;
        GLint Location;
        int Unit;
    };

    Gl::Program _program;
    std::vector<Property> _properties;
};

// Compiles shaders and keeps the programs.
class Programs {
public:
    // The program for a shader with the present global keywords and detail limit. A shader that does not
    // compile is logged, and drawn as if it had no code.
    const CompiledShader& For(const Shader& shader, const Variant& variant);

private:
    struct Key {
        int Shader;
        Variant Kind;
        bool IsDetailed;
        std::vector<std::string> Keywords;

        auto operator<=>(const Key&) const = default;
    };

    std::map<Key, CompiledShader> _programs;
};

}
