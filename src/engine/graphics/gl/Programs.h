#pragma once

#include "engine/graphics/gl/Textures.h"
#include "engine/graphics/Shader.h"

#include <map>

namespace Engine::Gl {

// What the texture units are for. A fragment shader can read 16 textures: 15 of its properties, and the
// shadows. The others are of the vertex shader, or of shaders without shadows.
enum class Unit { Properties = 0, Shadows = 15, Bones = 16, Glyphs = 17, Depth = 18, Poses = 19 };

// What a program is built for, beside its shader.
struct Variant {
    bool HasBones = false;
    bool HasBakedPoses = false;
    bool HasShadows = false;
    bool HasFog = false;
    // What lies outside of a rectangle is cut off.
    bool HasClip = false;
    // Draws no colours, only how far away things are.
    bool IsDepthOnly = false;

    auto operator<=>(const Variant&) const = default;
};

// A shader, compiled.
class CompiledShader {
public:
    CompiledShader(const Shader& shader, const std::string& vertexCode, const std::string& fragmentCode);

    GLuint Program() const { return _program; }

    GLint Place(const char* uniform) const { return glGetUniformLocation(_program, uniform); }

    // Sets the uniforms of the properties, each from the first source that has a value for it.
    void SetProperties(std::span<const ShaderValues* const> sources, Textures& textures) const;

    // Locations of the uniforms that are set for each draw call.
    GLint FirstBone = -1;
    GLint BoneCount = -1;
    GLint Placement = -1;
    GLint Clip = -1;
    GLint ToBox = -1;
    // Where "_MainTex" is read from.
    int MainTextureUnit = 0;
    int MainTextureId = 0;

private:
    struct Property {
        int Id;
        ShaderPropertyType Type;
        GLint Place;
        int Unit;
    };

    Gl::Program _program;
    std::vector<Property> _properties;
};

// All shaders that have been compiled so far.
class Programs {
public:
    // The program for a shader as the global keywords and the detail limit are now. One that does not compile
    // is logged, and drawn as if it had no code.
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
