#include "content/items/JoinedShapes.h"

#include "content/building/Shapes.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/StandIns.h"

#include <map>

namespace Content {

using namespace Engine;

namespace {

// The finest details that are kept at three distances, and in shadows.
const std::vector<float> DetailsInView{0.16f, 0.1f, 0.05f};
constexpr float DetailInShadows = 0.16f;

struct Part {
    Ref<Mesh> Shape;
    Color32 Color;
    Matrix4 Placement;
};

// The joined meshes by their parts: things made of equal parts share one mesh.
struct Joined {
    std::map<std::vector<float>, Ref<Mesh>> ByParts;
};

// Whether the node is nothing but a shape in a plain colour.
bool IsPlain(const SceneNode& node) {
    const auto renderer = node.Get<MeshRenderer>();
    if (!renderer || node.Components().size() != 2 || !node.Children().empty() || !node.IsActiveSelf())
        return false;
    const Ref<Material> material = renderer->SharedMaterial();
    return material && material == Paint(Color32(material->MainColor()));
}

std::vector<float> KeyOf(const std::vector<Part>& parts) {
    std::vector<float> key;
    for (const Part& part : parts) {
        const Color color(part.Color);
        key.insert(key.end(), {static_cast<float>(part.Shape->Id()), color.R, color.G, color.B, color.A});
        for (int column = 0; column < 4; ++column) {
            for (int row = 0; row < 3; ++row)
                key.push_back(part.Placement[column][row]);
        }
    }
    return key;
}

Ref<Mesh> Join(const std::vector<Part>& parts) {
    std::vector<Mesh::Piece> pieces;
    for (const Part& part : parts) {
        const Mesh& shape = *part.Shape;
        const auto colored =
            Make<Mesh>(shape.Positions(), shape.Normals(), shape.Coordinates(), shape.SubMesh(0));
        colored->SetColors(std::vector<Color32>(shape.Positions().size(), part.Color));
        pieces.push_back({colored, 0, part.Placement});
    }
    const auto whole = Make<Mesh>();
    whole->Combine(pieces);
    return whole;
}

}

void PrepareStandIns(const Ref<Mesh>& mesh, float scale) {
    std::vector<float> details = DetailsInView;
    for (float& detail : details)
        detail /= scale;
    Engine::Part<StandIns>().Prepare(
        mesh, std::move(details), DetailInShadows / scale, ThinningKeeps::RoundThings);
}

void JoinShapes(SceneNode& thing) {
    std::vector<Part> parts;
    std::vector<Ref<SceneNode>> nodes;
    for (const Handle<SceneNode>& child : thing.Children()) {
        if (!IsPlain(*child))
            continue;
        const MeshRenderer& renderer = child->Require<MeshRenderer>();
        parts.push_back({renderer.Mesh(), Color32(renderer.SharedMaterial()->MainColor()),
            child->Transform().LocalMatrix()});
        nodes.emplace_back(child.Get());
    }
    if (parts.size() < 2)
        return;
    for (const Ref<SceneNode>& node : nodes)
        DestroyNow(*node);
    Ref<Mesh>& mesh = Engine::Part<Joined>().ByParts[KeyOf(parts)];
    if (!mesh) {
        mesh = Join(parts);
        PrepareStandIns(mesh);
    }
    AddShape(thing, "Shape", mesh, White, {})
        .Require<MeshRenderer>()
        .SetSharedMaterial(Paint(Color32(Color::White)));
}

}
