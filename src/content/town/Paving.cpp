#include "content/town/Paving.h"

#include "content/building/QuadMeshBuilder.h"
#include "content/building/Walls.h"
#include "physics/MeshCollider.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float Height = 0.04f;
constexpr Color32 Joint(204, 188, 164);
constexpr Color32 Band(196, 170, 142);

// The number of sectors into which all rings are divided. Since their vertices coincide, no gaps open between
// the rings.
constexpr int Cuts = 60;
constexpr float JointDegrees = 0.34f;

struct Ring {
    float Inner;
    float Outer;
    Color32 Color;
    // Number of sectors between two joints; 0 for a ring without joints.
    int CutsPerSlab = 0;
    int FirstCut = 0;
};

constexpr std::array Rings = {
    Ring{0, 3.1f, Paving},
    Ring{3.1f, 3.45f, Band, 1},
    Ring{3.45f, 5.5f, Paving, 5},
    Ring{5.5f, 5.56f, Joint},
    Ring{5.56f, 7.6f, Paving, 5, 2},
    Ring{7.6f, 8.05f, Band, 1},
    Ring{8.05f, 10.5f, Paving, 3},
    Ring{10.5f, 10.56f, Joint},
    Ring{10.56f, 13, Paving, 3, 1},
    Ring{13, 13.06f, Joint},
    Ring{13.06f, PavingRadius, Band, 1},
};

Ref<Mesh> ShapePaving() {
    QuadMeshBuilder quads;
    const auto add = [&](const Vector2& inner, const Vector2& outer, float from, float to,
                         const Color32& color) {
        const Quaternion first = AngleAxis(from, Axis::Up);
        const Quaternion second = AngleAxis(to, Axis::Up);
        const Vector3 in(0, inner.y, inner.x);
        const Vector3 out(0, outer.y, outer.x);
        quads.Add({first * in, first * out, second * out, second * in},
            {Axis::Up, Axis::Up, Axis::Up, Axis::Up}, color);
    };
    constexpr float Step = 360.0f / Cuts;
    for (int cut = 0; cut < Cuts; ++cut) {
        const float start = Step * static_cast<float>(cut);
        const float jointEnd = start + JointDegrees;
        const float end = start + Step;
        for (std::size_t i = 0; i < Rings.size(); ++i) {
            const Ring& ring = Rings[i];
            const Vector2 inner(ring.Inner, Height);
            const Vector2 outer(ring.Outer, Height);
            const int slab =
                ring.CutsPerSlab == 0 ? 0 : (cut + Cuts - ring.FirstCut) % Cuts / ring.CutsPerSlab + 1;
            const bool isJoint = slab > 0 && (cut + Cuts - ring.FirstCut) % ring.CutsPerSlab == 0;
            const Color32 color =
                slab == 0 ? ring.Color : Varied(ring.Color, slab * 13 + static_cast<int>(i) * 7, 0.035f);
            add(inner, outer, start, jointEnd, isJoint ? Joint : color);
            add(inner, outer, jointEnd, end, color);
        }
        // The edge, which slopes down to the meadow.
        add({PavingRadius, Height}, {PavingRadius + 0.06f, -0.02f}, start, jointEnd, Band);
        add({PavingRadius, Height}, {PavingRadius + 0.06f, -0.02f}, jointEnd, end, Band);
    }
    return quads.Finish();
}

}

void AddPaving(SceneNode& square) {
    AddShape(square, "Paving", ShapePaving(), Color32(Color::White), {})
        .Require<MeshRenderer>()
        .SetCastsShadows(false);
    SceneNode& ground = square.AddChild("PavingGround");
    ground.Transform().SetLocalPosition({0, Height - 0.03f, 0});
    ground.Transform().SetLocalScale({2 * PavingRadius, 0.06f, 2 * PavingRadius});
    ground.Add<MeshCollider>().SetMesh(Part<Primitives>().Cylinder());
}

}
