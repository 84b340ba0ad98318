#include "content/building/Shapes.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/Shell.h"
#include "physics/BoxCollider.h"
#include "physics/MeshCollider.h"

#include <map>

namespace Content {

using namespace Engine;

namespace {

// A lit shader with a plain colour, on which the global snow settles in drifts on upward faces. `staying` is
// a shader expression for the share of snow that stays; it may use the vehicle's speed.
Ref<Shader> MakeWorldShader(std::string name, const std::string& staying = "1.0") {
    using enum ShaderPropertyType;
    const auto shader = Make<Shader>(std::move(name), ShaderKind::Lit,
        std::vector<std::pair<std::string, ShaderPropertyType>>{{"_Color", Color}, {"_GlobalSnow", Float},
            {"_SnowShare", Float}, {"_SnowTiling", Float}, {"_SnowColor", Color}, {"_Speed", Float}},
        R"(
    s.Color *= _Color;
    vec2 place = s.Position.xz * _SnowTiling * 100.0;
    float drift = sin(place.x + sin(place.y * 1.7)) * sin(place.y - place.x * 0.6);
    float cover = smoothstep(0.15, 0.4, s.Normal.y + 0.12 * drift);
    s.Color.rgb = mix(s.Color.rgb, _SnowColor.rgb, cover * _GlobalSnow * _SnowShare * )" +
            staying + ");");
    shader->Defaults().SetColor(ShaderPropertyId("_Color"), Engine::Color::White);
    shader->Defaults().SetFloat(ShaderPropertyId("_SnowShare"), 1);
    shader->SetDetail(500);
    return shader;
}

struct Paints {
    const Ref<Shader> World = MakeWorldShader("World");
    const Ref<Material> Tyre =
        Make<Material>(MakeWorldShader("Tyre", "(1.0 - smoothstep(0.5, 4.0, _Speed))"));
    // By colour and by the share of snow that stays on them.
    std::map<std::pair<std::array<std::uint8_t, 4>, float>, Ref<Material>> Plain;
};

}

Ref<Material> Paint(const Color32& color, float snow) {
    auto& paints = Part<Paints>();
    Ref<Material>& material = paints.Plain[{{color.R, color.G, color.B, color.A}, snow}];
    if (!material) {
        material = Make<Material>(paints.World);
        material->SetMainColor(color);
        material->SetFloat(ShaderPropertyId("_SnowShare"), snow);
    }
    return material;
}

Ref<Material> TyrePaint() {
    return Part<Paints>().Tyre;
}

SceneNode& AddShape(
    SceneNode& parent, std::string name, const Ref<Mesh>& mesh, const Color32& color, const Place& place) {
    SceneNode& node = parent.AddChild(std::move(name));
    node.Transform().SetLocalPosition(place.Position);
    node.Transform().SetLocalScale(place.Scale);
    node.Transform().SetLocalEuler(place.Euler);
    auto& renderer = node.Add<MeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.SetSharedMaterial(Paint(color));
    return node;
}

SceneNode& AddBox(SceneNode& parent, std::string name, const Color32& color, const Place& place) {
    return AddShape(parent, std::move(name), Part<Primitives>().Box(), color, place);
}

void ClearOfSnow(SceneNode& thing, float rest) {
    for (const auto& part : thing.GetAllInChildren<MeshRenderer>(Inactive::Included)) {
        const Ref<Material> paint = part->SharedMaterial();
        if (paint && paint->Shader() == Part<Paints>().World)
            part->SetSharedMaterial(Paint(Color32(paint->MainColor()), rest));
    }
}

void HangOn(const SceneNode& thing, SceneNode& part) {
    part.Ensure<StandingThing>()._foot = thing.Require<StandingThing>()._foot;
}

SceneNode& MakeSolid(SceneNode& shape) {
    const Ref<Mesh>& mesh = shape.Require<MeshRenderer>().Mesh();
    if (mesh == Part<Primitives>().Box())
        shape.Add<BoxCollider>();
    else
        shape.Add<MeshCollider>().SetMesh(mesh);
    return shape;
}

}
