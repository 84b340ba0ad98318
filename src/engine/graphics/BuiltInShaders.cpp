/*
 * Builds the engine's shaders once, in the constructor, each from a name, a kind, a list of
 * properties and a piece of shader code that changes the colour of the surface `s`. The helper
 * functions also set default colours. The accessors hand out references to these same objects, so
 * a change to a shader's defaults is seen by all its users.
 */
#include "engine/graphics/BuiltInShaders.h"

namespace Engine {

namespace {

Ref<Shader> MakePlain(const char* name, ShaderKind kind, const char* code) {
    using enum ShaderPropertyType;
    auto shader = Make<Shader>(name, kind,
        std::vector<std::pair<std::string, ShaderPropertyType>>{{"_Color", Color}, {"_MainTex", Texture}},
        code);
    // White is neutral, because the code multiplies by this colour.
    shader->Defaults().SetColor(ShaderPropertyId("_Color"), Color::White);
    return shader;
}

Ref<Shader> MakeSpot() {
    // The coordinates are moved from 0..1 to -1..1, so the length is the distance from the middle:
    // (1, 0.5) becomes (1, 0), at distance 1.
    auto shader = Make<Shader>("Spot", ShaderKind::Decal,
        std::vector<std::pair<std::string, ShaderPropertyType>>{{"_Color", ShaderPropertyType::Color}},
        "    s.Color *= _Color * vec4(1, 1, 1, smoothstep(1.0, 0.2, length(s.Coordinates * 2.0 - 1.0)));");
    shader->Defaults().SetColor(ShaderPropertyId("_Color"), {0, 0, 0, 0.5f});
    return shader;
}

Ref<Shader> MakeSky() {
    using enum ShaderPropertyType;
    // The clamp keeps rounding errors out of asin, which is undefined beyond 1. Both mixing shares
    // are 0 at height 0, so the halves meet in the horizon colour without a seam. Upwards, height
    // 0.25 already takes about 47% of the top colour; downwards, the bottom colour is complete at
    // -0.25. The panorama's middle lies towards +z, and straight up reads its edge at 1.
    auto shader = Make<Shader>("Sky", ShaderKind::Sky,
        std::vector<std::pair<std::string, ShaderPropertyType>>{
            {"_TopColor", Color}, {"_HorizonColor", Color}, {"_BottomColor", Color}, {"_Tex", Texture}},
        R"(
    vec3 way = s.Normal;
    float height = clamp(way.y, -1.0, 1.0);
    s.Color = mix(_HorizonColor, height > 0.0 ? _TopColor : _BottomColor,
        height > 0.0 ? pow(height, 0.55) : smoothstep(0.0, 0.25, -height));
    s.Color *= texture(_Tex, vec2(atan(way.x, way.z) / 6.2831853 + 0.5, asin(height) / 3.1415927 + 0.5));)");
    shader->Defaults().SetColor(ShaderPropertyId("_TopColor"), {0.36f, 0.59f, 0.86f});
    shader->Defaults().SetColor(ShaderPropertyId("_HorizonColor"), {0.85f, 0.91f, 0.95f});
    shader->Defaults().SetColor(ShaderPropertyId("_BottomColor"), {0.62f, 0.64f, 0.66f});
    return shader;
}

constexpr const char* ColorTimesTexture = "    s.Color *= _Color * texture(_MainTex, s.Coordinates);";

}

BuiltInShaders::BuiltInShaders()
    : _lit(MakePlain("Lit", ShaderKind::Lit, ColorTimesTexture))
    , _unlit(MakePlain("Unlit", ShaderKind::Unlit, ColorTimesTexture))
    , _screen(MakePlain("Screen", ShaderKind::Screen, "    s.Color *= _Color;"))
    , _spot(MakeSpot())
    , _sky(MakeSky()) {
    _lit->SetDetail(500);
}

}
