#include "engine/graphics/gl/Programs.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/ClearView.h"

namespace Engine::Gl {

namespace {

// The uniforms that are the same for everything that a camera draws; see Frame in Painter.cpp.
constexpr const char* FrameCode = R"(
layout(std140) uniform Frame {
    mat4 ToClip;
    mat4 ToShadow;
    vec4 Eye;
    vec4 ToSun;
    vec4 SunColor;
    vec4 SkyLight;
    vec4 GroundLight;
    vec4 FogColor;
    vec4 FogRange;
    vec4 SceneryPlane;
    vec4 GapsX[GAP_VECTORS];
    vec4 GapsZ[GAP_VECTORS];
    vec4 GapRests[GAP_VECTORS];
};
)";

constexpr const char* MeshVertexCode = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 coordinates;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 bones;
layout(location = 5) in vec4 weights;
// The rows of the mesh's world matrix.
layout(location = 6) in vec4 rowX;
layout(location = 7) in vec4 rowY;
layout(location = 8) in vec4 rowZ;
out vec3 atPosition;
out vec3 atNormal;
out vec2 atCoordinates;
out vec4 atColor;
// The part of the pixels in which the mesh is drawn, and in which the vertex's thing is.
uniform float rest;
flat out float atRest;
#ifdef HAS_BONES
uniform samplerBuffer boneRows;
uniform int firstBone;
vec4 RowOf(int bone, int row) {
    return texelFetch(boneRows, (firstBone + bone) * 3 + row);
}
#endif
#ifdef HAS_BAKED_POSES
// The present pose, the previous one, and the share of the previous one.
layout(location = 9) in vec3 moment;
uniform samplerBuffer poseRows;
uniform int boneCount;
vec4 RowIn(float pose, int place) {
    vec4 from = texelFetch(poseRows, int(pose) * boneCount * 3 + place);
    return mix(from, texelFetch(poseRows, int(ceil(pose)) * boneCount * 3 + place), fract(pose));
}
vec4 RowOf(int bone, int row) {
    vec4 now = RowIn(moment.x, bone * 3 + row);
    return moment.z > 0.0 ? mix(now, RowIn(moment.y, bone * 3 + row), moment.z) : now;
}
#endif
void main() {
    vec4 x = rowX;
    vec4 y = rowY;
    vec4 z = rowZ;
    vec4 place = vec4(position, 1);
    vec3 turned = normal;
#if defined(HAS_BONES) || defined(HAS_BAKED_POSES)
    vec4 rows[3] = vec4[3](vec4(0), vec4(0), vec4(0));
    for (int i = 0; i < 4; ++i) {
        if (weights[i] == 0.0)
            continue;
        for (int row = 0; row < 3; ++row)
            rows[row] += weights[i] * RowOf(int(bones[i]), row);
    }
    place = vec4(dot(rows[0], place), dot(rows[1], place), dot(rows[2], place), 1);
    turned = vec3(dot(rows[0].xyz, normal), dot(rows[1].xyz, normal), dot(rows[2].xyz, normal));
#endif
    atPosition = vec3(dot(x, place), dot(y, place), dot(z, place));
    // Normals stay perpendicular to surfaces that are stretched.
    atNormal = turned.x * cross(vec3(x.y, y.y, z.y), vec3(x.z, y.z, z.z)) +
               turned.y * cross(vec3(x.z, y.z, z.z), vec3(x.x, y.x, z.x)) +
               turned.z * cross(vec3(x.x, y.x, z.x), vec3(x.y, y.y, z.y));
    // On a mirrored mesh they would point inwards.
    if (dot(x.xyz, cross(y.xyz, z.xyz)) < 0.0)
        atNormal = -atNormal;
    atCoordinates = coordinates;
    atColor = color;
    atRest = rest;
#if !defined(HAS_BONES) && !defined(HAS_BAKED_POSES)
    // The camera may leave out things; see ClearView.
    vec4 foot = vec4(coordinates.x - BEYOND_TEXTURES, 0, coordinates.y - BEYOND_TEXTURES, 1);
    vec2 thing = vec2(dot(x, foot), dot(z, foot));
    for (int i = 0; i < GAP_VECTORS; ++i) {
        vec4 isThere = step(max(abs(GapsX[i] - thing.x), abs(GapsZ[i] - thing.y)), vec4(0.01));
        atRest -= dot(isThere, 1.0 - GapRests[i]);
    }
    gl_ClipDistance[0] = atRest <= 0.0 ? -1.0 : dot(SceneryPlane, vec4(atPosition, 1));
#endif
    gl_Position = ToClip * vec4(atPosition, 1);
}
)";

constexpr const char* ScreenVertexCode = R"(
layout(location = 0) in vec3 position;
layout(location = 2) in vec2 coordinates;
layout(location = 3) in vec4 color;
uniform mat4 placement;
#ifdef HAS_CLIP
uniform vec4 clip;
#endif
out vec3 atPosition;
out vec3 atNormal;
out vec2 atCoordinates;
out vec4 atColor;
void main() {
    vec4 place = placement * vec4(position, 1);
    atPosition = place.xyz;
    atNormal = vec3(0, 0, -1);
    atCoordinates = coordinates;
    atColor = color;
#ifdef HAS_CLIP
    gl_ClipDistance[0] = position.x - clip.x;
    gl_ClipDistance[1] = position.y - clip.y;
    gl_ClipDistance[2] = clip.z - position.x;
    gl_ClipDistance[3] = clip.w - position.y;
#endif
    gl_Position = ToClip * place;
}
)";

constexpr const char* SkyVertexCode = R"(
layout(location = 0) in vec3 position;
uniform mat4 placement;
out vec3 atPosition;
out vec3 atNormal;
out vec2 atCoordinates;
out vec4 atColor;
void main() {
    // A triangle that covers the whole view at the greatest depth.
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    vec4 far = placement * vec4(corner, 1, 1);
    atPosition = far.xyz / far.w;
    atNormal = atPosition - Eye.xyz;
    atCoordinates = corner * 0.5 + 0.5;
    atColor = vec4(1);
    gl_Position = vec4(corner, 1, 1);
}
)";

// Declarations that the code of all shaders can use.
constexpr const char* SurfaceCode = R"(
struct Surface {
    vec2 Coordinates;
    vec3 Position;
    vec3 Normal;
    // Alpha is the opacity.
    vec4 Color;
    // The light that the surface emits.
    vec3 Glow;
    // The light that reaches the surface, from the sun and from all around.
    vec3 Sun;
    vec3 Ambient;
};
in vec3 atPosition;
in vec3 atNormal;
in vec2 atCoordinates;
in vec4 atColor;
out vec4 result;
vec3 InFog(vec3 color) {
#ifdef HAS_FOG
    float fog = clamp((distance(Eye.xyz, atPosition) - FogRange.x) * FogRange.y, 0.0, 1.0);
    return mix(color, FogColor.rgb, fog);
#else
    return color;
#endif
}
#ifdef HAS_SHADOWS
uniform sampler2DShadow shadows;
float Sunlight(vec3 position, vec3 normal) {
    // Where the light grazes a surface, the pixels of the shadow map are stretched along it. So shadows are
    // softer there, and fainter.
    float slant = 1.0 - dot(normal, ToSun.xyz);
    vec3 place = (ToShadow * vec4(position + normal * (0.03 + 0.1 * slant), 1)).xyz;
    if (any(greaterThan(abs(place - 0.5), vec3(0.5))))
        return 1.0;
    float light = texture(shadows, place);
#ifdef DETAILED
    vec2 pixel = (1.0 + 0.6 * slant) / vec2(textureSize(shadows, 0));
    light += texture(shadows, place + vec3(pixel.x, pixel.y * 0.5, 0));
    light += texture(shadows, place + vec3(-pixel.x, -pixel.y * 0.5, 0));
    light += texture(shadows, place + vec3(-pixel.x * 0.5, pixel.y, 0));
    light += texture(shadows, place + vec3(pixel.x * 0.5, -pixel.y, 0));
    light *= 0.2;
#endif
    light = mix(light, 0.5, smoothstep(0.6, 0.9, slant));
    // Shadows fade out towards the edge of the shadow map.
    vec2 rim = smoothstep(0.4, 0.5, abs(place.xy - 0.5));
    return mix(light, 1.0, max(rim.x, rim.y));
}
#endif
)";

// The opacity with which a surface shines through the scenery that hides it. What isn't hidden is discarded.
constexpr const char* OpacityCode = R"(
flat in float atRest;
#ifdef IS_HIDDEN
uniform sampler2D depth;
float Opacity() {
    // A depth is nearly 1 - near / distance.
    float scenery = texelFetch(depth, ivec2(gl_FragCoord.xy), 0).r;
    float behind = (1.0 - (1.0 - gl_FragCoord.z) / (1.0 - scenery)) / gl_FragCoord.w;
    // Soles sink into the ground a little.
    if (behind < 0.03)
        discard;
    // Just before the scenery, in the order of his parts: whatever stands farther before it hides them.
    gl_FragDepth = scenery - 0.005 * (2.0 - scenery - gl_FragCoord.z);
    return 0.45 * smoothstep(0.0, 0.15, behind);
}
#else
float Opacity() {
    // Things fade in a fine grain, since solid surfaces can't be transparent.
    if (atRest < 1.0 && atRest < fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))))
        discard;
    return 1.0;
}
#endif
)";

constexpr const char* LitMainCode = R"(
void main() {
    float opacity = Opacity();
    vec3 normal = normalize(atNormal);
    Surface s = Surface(atCoordinates, atPosition, normal, atColor, vec3(0), SunColor.rgb, vec3(0));
    s.Ambient = mix(GroundLight.rgb, SkyLight.rgb, normal.y * 0.5 + 0.5);
    Shade(s);
    float sun = max(dot(s.Normal, ToSun.xyz), 0.0);
#ifdef HAS_SHADOWS
    if (sun > 0.0)
        sun *= Sunlight(atPosition, normal);
#endif
    // Squares of colours are added, which is close to how light adds up.
    vec3 light = s.Color.rgb * s.Color.rgb * (s.Sun * s.Sun * sun + s.Ambient * s.Ambient) + s.Glow * s.Glow;
    vec3 color = sqrt(light);
    result = vec4(InFog(color), s.Color.a * opacity);
}
)";

constexpr const char* SkyMainCode = R"(
void main() {
    Surface s = Surface(atCoordinates, atPosition, normalize(atNormal), atColor, vec3(0), vec3(1), vec3(0));
    Shade(s);
    result = vec4(s.Color.rgb + s.Glow, 1);
}
)";

constexpr const char* PlainMainCode = R"(
void main() {
    float opacity = Opacity();
    Surface s = Surface(atCoordinates, atPosition, normalize(atNormal), atColor, vec3(0), vec3(1), vec3(0));
    Shade(s);
    result = vec4(InFog(s.Color.rgb + s.Glow), s.Color.a * opacity);
}
)";

// Coordinates from 2 on are those of a glyph in the atlas.
constexpr const char* ScreenMainCode = R"(
uniform sampler2D glyphs;
void main() {
    Surface s = Surface(atCoordinates, atPosition, atNormal, atColor, vec3(0), vec3(1), vec3(0));
    if (atCoordinates.x >= 2.0)
        s.Color.a *= texture(glyphs, atCoordinates - 2.0).r;
    else
        s.Color *= texture(_MainTex, atCoordinates);
    Shade(s);
    result = vec4(InFog(s.Color.rgb + s.Glow), s.Color.a);
}
)";

// Paints over what has been drawn at the pixel, if that lies within the box of the decal.
constexpr const char* DecalMainCode = R"(
uniform sampler2D depth;
uniform mat4 toBox;
void main() {
    vec4 place = toBox * vec4(gl_FragCoord.xy, texelFetch(depth, ivec2(gl_FragCoord.xy), 0).r, 1);
    vec3 inBox = place.xyz / place.w;
    if (any(greaterThan(abs(inBox), vec3(0.5))))
        discard;
    Surface s = Surface(inBox.xz + 0.5, atPosition, atNormal, vec4(1), vec3(0), vec3(1), vec3(0));
    s.Color.a = smoothstep(0.5, 0.2, abs(inBox.y));
    Shade(s);
    result = vec4(InFog(s.Color.rgb + s.Glow), s.Color.a);
}
)";

constexpr const char* DepthMainCode = R"(
void main() {}
)";

std::string DeclarationsOf(const Shader& shader) {
    const auto typeName = [](ShaderPropertyType type) {
        switch (type) {
        case ShaderPropertyType::Float:
            return "float";
        case ShaderPropertyType::Texture:
            return "sampler2D";
        default:
            return "vec4";
        }
    };
    std::string code;
    for (const ShaderProperty& property : shader.Properties())
        code += fmt::format("uniform {} {};\n", typeName(property.Type), property.Name);
    return code;
}

const char* VertexCodeOf(ShaderKind kind) {
    switch (kind) {
    case ShaderKind::Screen:
    case ShaderKind::Decal:
        return ScreenVertexCode;
    case ShaderKind::Sky:
        return SkyVertexCode;
    default:
        return MeshVertexCode;
    }
}

const char* MainCodeOf(ShaderKind kind) {
    switch (kind) {
    case ShaderKind::Lit:
        return LitMainCode;
    case ShaderKind::Unlit:
        return PlainMainCode;
    case ShaderKind::Screen:
        return ScreenMainCode;
    case ShaderKind::Decal:
        return DecalMainCode;
    case ShaderKind::Sky:
        return SkyMainCode;
    }
    return PlainMainCode;
}

std::string FragmentCodeOf(const Shader& shader, const Variant& variant, const std::string& code) {
    if (variant.IsDepthOnly)
        return DepthMainCode;
    const char* const mainCode = MainCodeOf(shader.Kind());
    const bool isMesh = shader.Kind() == ShaderKind::Lit || shader.Kind() == ShaderKind::Unlit;
    return std::string(SurfaceCode) + (isMesh ? OpacityCode : "") + DeclarationsOf(shader) +
           "void Shade(inout Surface s) {\n" + code + "\n}\n" + mainCode;
}

void Attach(GLuint program, GLenum stage, const std::string& code) {
    const GLuint shader = glCreateShader(stage);
    const char* const text = code.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    // The shader object is deleted together with the program.
    glDeleteShader(shader);
    GLint isFine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isFine);
    if (isFine)
        return;
    std::array<char, 2000> words{};
    glGetShaderInfoLog(shader, static_cast<GLsizei>(words.size()), nullptr, words.data());
    throw FormatError(words.data());
}

}

CompiledShader::CompiledShader(
    const Shader& shader, const std::string& vertexCode, const std::string& fragmentCode) {
    Attach(_program, GL_VERTEX_SHADER, vertexCode);
    Attach(_program, GL_FRAGMENT_SHADER, fragmentCode);
    glLinkProgram(_program);
    GLint isFine = 0;
    glGetProgramiv(_program, GL_LINK_STATUS, &isFine);
    if (!isFine) {
        std::array<char, 2000> words{};
        glGetProgramInfoLog(_program, static_cast<GLsizei>(words.size()), nullptr, words.data());
        throw FormatError(words.data());
    }
    if (const GLuint frame = glGetUniformBlockIndex(_program, "Frame"); frame != GL_INVALID_INDEX)
        glUniformBlockBinding(_program, frame, 0);
    glUseProgram(_program);
    glUniform1i(LocationOf("shadows"), static_cast<GLint>(Unit::Shadows));
    glUniform1i(LocationOf("boneRows"), static_cast<GLint>(Unit::Bones));
    glUniform1i(LocationOf("poseRows"), static_cast<GLint>(Unit::Poses));
    glUniform1i(LocationOf("glyphs"), static_cast<GLint>(Unit::Glyphs));
    glUniform1i(LocationOf("depth"), static_cast<GLint>(Unit::Depth));
    FirstBone = LocationOf("firstBone");
    BoneCount = LocationOf("boneCount");
    Placement = LocationOf("placement");
    Clip = LocationOf("clip");
    ToBox = LocationOf("toBox");
    Rest = LocationOf("rest");
    int unit = static_cast<int>(Unit::Properties);
    for (const ShaderProperty& property : shader.Properties()) {
        const GLint place = LocationOf(property.Name.c_str());
        if (place < 0)
            continue;
        const bool isTexture = property.Type == ShaderPropertyType::Texture;
        if (isTexture)
            glUniform1i(place, unit);
        if (property.Name == "_MainTex") {
            MainTextureUnit = unit;
            MainTextureId = property.NameId;
        }
        _properties.push_back({property.NameId, property.Type, place, isTexture ? unit++ : 0});
    }
    if (unit > static_cast<int>(Unit::Shadows))
        throw FormatError("The shader '" + shader.Name() + "' has too many textures.");
}

void CompiledShader::SetProperties(std::span<const ShaderValues* const> sources, Textures& textures) const {
    static const ShaderValues none;
    for (const Property& property : _properties) {
        const auto source = std::ranges::find_if(
            sources, [&](const ShaderValues* values) { return values && values->HasValue(property.Id); });
        const ShaderValues& values = source == sources.end() ? none : **source;
        switch (property.Type) {
        case ShaderPropertyType::Float:
            glUniform1f(property.Location, values.FloatOf(property.Id));
            break;
        case ShaderPropertyType::Color:
            glUniform4fv(property.Location, 1, &values.VectorOf(property.Id)[0]);
            break;
        case ShaderPropertyType::Texture:
            textures.Bind(property.Unit, values.TextureOf(property.Id).Get());
            break;
        }
    }
}

const CompiledShader& Programs::For(const Shader& shader, const Variant& variant) {
    const auto& globals = Part<ShaderGlobals>();
    Key key{shader.Id(), variant, shader.Detail() <= globals.DetailLimit(), globals.Keywords()};
    if (const auto found = _programs.find(key); found != _programs.end())
        return found->second;

    std::string start = "#version 330 core\n";
    const auto define = [&](bool holds, std::string_view name) {
        if (holds)
            start += fmt::format("#define {}\n", name);
    };
    define(variant.HasBones, "HAS_BONES");
    define(variant.HasBakedPoses, "HAS_BAKED_POSES");
    define(variant.HasShadows, "HAS_SHADOWS");
    define(variant.HasFog, "HAS_FOG");
    define(variant.HasClip, "HAS_CLIP");
    define(variant.IsHidden, "IS_HIDDEN");
    define(key.IsDetailed, "DETAILED");
    for (const std::string& keyword : key.Keywords)
        define(true, keyword);
    start += fmt::format("#define BEYOND_TEXTURES {:.1f}\n", ClearView::BeyondTextures);
    start += fmt::format("#define GAP_VECTORS {}\n", ClearView::MostGaps / 4);
    start += FrameCode;
    const std::string vertexCode = start + VertexCodeOf(shader.Kind());
    try {
        return _programs
            .try_emplace(key, shader, vertexCode, start + FragmentCodeOf(shader, variant, shader.Code()))
            .first->second;
    } catch (const FormatError& failure) {
        Log::Error("The shader '" + shader.Name() + "' cannot be used: " + failure.what(), &shader);
        return _programs.try_emplace(key, shader, vertexCode, start + FragmentCodeOf(shader, variant, ""))
            .first->second;
    }
}

}
