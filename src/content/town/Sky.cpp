#include "content/town/Sky.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;

namespace {

// The clouds' picture covers a third of the horizon and is repeated. It reaches from 0.1 to 0.62 upwards, as
// the tangents of angles.
constexpr int Width = 1024;
constexpr int Height = 256;

// Seconds in which the clouds move by the width of their picture.
constexpr double DriftTime = 900;

const int DriftId = ShaderPropertyId("_CloudDrift");

struct Puff {
    Vector2 Center;
    float Radius;
};

// Draws a cloud of round puffs that are flatter below, lit from above. The alpha channel gets the coverage,
// the red one the coverage times the light.
void DrawCloud(Image& image, const Vector2& place, float size, Random& random) {
    constexpr int Puffs = 7;
    const float base = place.y;
    std::vector<Puff> puffs;
    for (int i = 0; i < Puffs; ++i) {
        const float aside = 2 * static_cast<float>(i) / (Puffs - 1) - 1;
        const float radius = size * (0.42f - 0.2f * aside * aside) * random.Range(0.85f, 1.2f);
        puffs.push_back({{place.x + aside * size, base + radius * random.Range(0.4f, 0.6f)}, radius});
    }
    const auto lowest = static_cast<int>(base);
    const auto highest = static_cast<int>(base + size * 1.2f);
    const auto left = static_cast<int>(place.x - size * 1.6f);
    const auto right = static_cast<int>(place.x + size * 1.6f);
    for (int y = std::max(lowest, 0); y <= std::min(highest, Height - 1); ++y) {
        for (int x = std::max(left, 0); x <= std::min(right, Width - 1); ++x) {
            const Vector2 point = Vector2(x, y) + 0.5f;
            float cover = 0;
            float depth = 0;
            float light = 0;
            for (const Puff& puff : puffs) {
                Vector2 offset = (point - puff.Center) / puff.Radius;
                if (offset.y < 0)
                    offset.y *= 2.2f;
                const float toViewer = std::sqrt(std::max(1 - Dot(offset, offset), 0.0f));
                cover = std::max(cover, Clamp01((1 - Length(offset)) * puff.Radius / 2));
                if (toViewer * puff.Radius <= depth)
                    continue;
                depth = toViewer * puff.Radius;
                light =
                    0.45f + 0.55f * Dot(Vector3(offset, toViewer), Normalized(Vector3(0.4f, 0.85f, 0.2f)));
            }
            Color32& pixel = image.At(x, Height - 1 - y);
            if (cover * 255 > static_cast<float>(pixel.A))
                pixel = Color(light * cover, 0, 0, cover);
        }
    }
}

Ref<Texture> DrawClouds() {
    Image image(Width, Height);
    Random random(12);
    for (const auto& [place, size] : {std::pair(Vector2(140, 118), 62.0f), {{330, 60}, 34}, {{560, 150}, 84},
             {{770, 84}, 44}, {{905, 170}, 52}})
        DrawCloud(image, place, size, random);
    return Make<Texture>(std::move(image));
}

struct TownSky {
    const Ref<Engine::Shader> Shader = MakeShader();

    static Ref<Engine::Shader> MakeShader() {
        using enum ShaderPropertyType;
        const auto shader = Make<Engine::Shader>("Town sky", ShaderKind::Sky,
            std::vector<std::pair<std::string, ShaderPropertyType>>{{"_TopColor", Color},
                {"_HorizonColor", Color}, {"_BottomColor", Color}, {"_HillsColor", Color},
                {"_FarHillsColor", Color}, {"_CloudColor", Color}, {"_CloudShadeColor", Color},
                {"_Clouds", Texture}, {"_CloudDrift", Float}},
            R"(
    float height = clamp(s.Normal.y, -1.0, 1.0);
    vec3 color = mix(_HorizonColor, height > 0.0 ? _TopColor : _BottomColor,
        height > 0.0 ? pow(height, 0.55) : smoothstep(0.0, 0.25, -height)).rgb;
    // From higher up, hills and clouds are seen lower. Stages far above the world have a plain sky.
    float rise = s.Normal.y / max(length(s.Normal.xz), 0.01) + max(Eye.y, 0.0) / 300.0;
    float edge = fwidth(rise);
    if (rise > 0.0 && rise < 0.7) {
        float turn = atan(s.Normal.x, s.Normal.z);
        vec2 place = vec2(fract(turn * 0.4774648 + _CloudDrift), (rise - 0.1) * 1.9098593);
        vec4 cloud = textureLod(_Clouds, place, 0.0);
        color = color * (1.0 - cloud.a) + _CloudShadeColor.rgb * (cloud.a - cloud.r) + _CloudColor.rgb * cloud.r;
        // Each range of hills fades into the haze at its foot.
        float ridge = 0.225 + 0.035 * sin(turn * 4.0 + 3.5) + 0.016 * sin(turn * 9.0 + 0.4);
        color = mix(color, mix(_HorizonColor, _FarHillsColor, smoothstep(0.0, ridge, rise)).rgb,
            smoothstep(-edge, edge, ridge - rise));
        ridge = 0.165 + 0.04 * sin(turn * 5.0 + 1.0) + 0.018 * sin(turn * 11.0 + 2.6);
        color = mix(color, mix(_HorizonColor, _HillsColor, smoothstep(-0.1, ridge, rise)).rgb,
            smoothstep(-edge, edge, ridge - rise));
    }
    s.Color = vec4(color, 1);)");
        shader->Defaults().SetTexture(ShaderPropertyId("_Clouds"), DrawClouds());
        return shader;
    }
};

}

Ref<Material> MakeSky(SkyColors colors) {
    const auto sky = Make<Material>(Part<TownSky>().Shader);
    for (const auto& [name, color] : {std::pair("_TopColor", colors.Top), {"_HorizonColor", colors.Horizon},
             {"_BottomColor", colors.Bottom}, {"_HillsColor", colors.Hills},
             {"_FarHillsColor", colors.FarHills}, {"_CloudColor", colors.Cloud},
             {"_CloudShadeColor", colors.CloudShade}})
        sky->SetColor(ShaderPropertyId(name), color);
    return sky;
}

void CloudDrift::OnFrame() {
    Part<ShaderGlobals>().SetFloat(
        DriftId, static_cast<float>(std::fmod(Clock::RealTime() / DriftTime, 1.0)));
}

}
