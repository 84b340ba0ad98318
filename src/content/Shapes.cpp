#include "content/Shapes.h"

#include "engine/core/Runtime.h"
#include "physics/BoxCollider.h"
#include "physics/MeshCollider.h"

#include <map>

namespace Content {

using namespace Engine;

namespace {

struct Paints {
    std::map<std::array<std::uint8_t, 4>, Ref<Material>> ByColor;
};

}

Ref<Material> Paint(const Color32& color) {
    Ref<Material>& material = Part<Paints>().ByColor[{color.R, color.G, color.B, color.A}];
    if (!material)
        material = Make<Material>(color);
    return material;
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

SceneNode& MakeSolid(SceneNode& shape) {
    const Ref<Mesh>& mesh = shape.Require<MeshRenderer>().Mesh();
    if (mesh == Part<Primitives>().Box())
        shape.Add<BoxCollider>();
    else
        shape.Add<MeshCollider>().SetMesh(mesh);
    return shape;
}

}
