#include "content/items/JoinedShapes.h"

#include "content/building/Shapes.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/StandIns.h"

#include <map>

namespace Content {

using namespace Engine;

namespace {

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

// Joins the parts to one mesh. `choose` returns the mesh to use for a part: its own or a simpler one.
template <class F>
Ref<Mesh> Join(const std::vector<Part>& parts, const F& choose) {
    std::vector<Mesh::Piece> pieces;
    for (const Part& part : parts) {
        const Mesh& shape = choose(*part.Shape);
        const auto colored =
            Make<Mesh>(shape.Positions(), shape.Normals(), shape.Coordinates(), shape.SubMesh(0));
        colored->SetColors(std::vector<Color32>(shape.Positions().size(), part.Color));
        pieces.push_back({colored, 0, part.Placement});
    }
    const auto whole = Make<Mesh>();
    whole->Combine(pieces);
    return whole;
}

Ref<Mesh> Join(const std::vector<Part>& parts) {
    auto& standIns = Engine::Part<StandIns>();
    const Ref<Mesh> whole = Join(parts, [](const Mesh& shape) -> const Mesh& { return shape; });
    float errorInView = 0;
    float errorInShadows = 0;
    for (const Part& part : parts) {
        const StandIns::Set* const set = standIns.Find(*part.Shape);
        if (!set)
            continue;
        const Matrix4& place = part.Placement;
        const float scale =
            std::max({Length(Vector3(place[0])), Length(Vector3(place[1])), Length(Vector3(place[2]))});
        errorInView = std::max(errorInView, set->InView.front().Error * scale);
        errorInShadows = std::max(errorInShadows, set->InShadows.Error * scale);
    }
    const auto simplest = [&](StandIns::Use use) {
        return Join(parts, [&standIns, use](const Mesh& shape) -> const Mesh& {
            return standIns.For(shape, use, std::numeric_limits<float>::infinity());
        });
    };
    standIns.Add(*whole, {{{simplest(StandIns::Use::InView), errorInView}},
                             {simplest(StandIns::Use::InShadows), errorInShadows}});
    return whole;
}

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
    if (!mesh)
        mesh = Join(parts);
    AddShape(thing, "Shape", mesh, White, {})
        .Require<MeshRenderer>()
        .SetSharedMaterial(Paint(Color32(Color::White)));
}

}
