#include "engine/core/Runtime.h"
#include "engine/graphics/Primitives.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class MeshTest : public EngineTest {};

}

// Seen from outside, the corners of every triangle go clockwise, and its normals point outwards.
TEST_F(MeshTest, PrimitivesAreClosedAndFaceOutwards) {
    auto& shapes = Part<Primitives>();
    for (const Ref<Mesh>& shape : {shapes.Box(), shapes.Sphere(), shapes.Capsule(), shapes.Cylinder()}) {
        const auto& positions = shape->Positions();
        float volume = 0;
        const Mesh::Indices& indices = shape->SubMesh(0);
        for (std::size_t i = 0; i < indices.size(); i += 3) {
            const Vector3 a = positions[indices[i]];
            const Vector3 face = Cross(positions[indices[i + 1]] - a, positions[indices[i + 2]] - a);
            volume += Dot(a, face) / 6;
            for (std::size_t corner = i; corner < i + 3; ++corner)
                EXPECT_GE(Dot(face, shape->Normals()[indices[corner]]), -1e-6f);
        }
        const Vector3 size = shape->Bounds().Size();
        EXPECT_NEAR(size.x, 1, 1e-5f);
        EXPECT_GT(volume, 0.5f);
        EXPECT_LE(volume, size.x * size.y * size.z + 1e-5f);
    }
    EXPECT_NEAR(shapes.Capsule()->Bounds().Size().y, 2, 1e-5f);
}

TEST_F(MeshTest, CombinesPiecesAtTheirPlacesWithTheirBones) {
    const auto part = Make<Mesh>();
    part->SetPositions({{0, 0, 0}, {0, 1, 0}, {1, 0, 0}, {5, 5, 5}});
    part->SetNormals(std::vector<Vector3>(4, Axis::Up));
    part->SetBoneWeights(std::vector<BoneWeight>(4, BoneWeight{{1}, {1}}));
    part->SetBindPoses({Matrix4(1), Matrix4(2)});
    part->SetSubMesh(0, {0, 1, 2});
    part->SetSubMesh(1, {2, 1, 3});
    const Matrix4 moved = PlacementMatrix({0, 0, 3}, FromEuler(0, 0, 180), {1, 1, 1});
    const auto whole = Make<Mesh>();
    whole->Combine({{part, 0, Matrix4(1)}, {part, 1, moved}});
    ASSERT_EQ(whole->SubMeshCount(), 1);
    EXPECT_EQ(whole->SubMesh(0), (Mesh::Indices{0, 1, 2, 3, 4, 5}));
    EXPECT_EQ(whole->Positions()[2], Vector3(1, 0, 0));
    EXPECT_LT(Distance(whole->Positions()[5], Vector3(-5, -5, 8)), 1e-5f);
    EXPECT_LT(Distance(whole->Normals()[3], -Axis::Up), 1e-5f);
    EXPECT_EQ(whole->BindPoses().size(), 4u);
    EXPECT_EQ(whole->BoneWeights()[0].Bones[0], 1);
    EXPECT_EQ(whole->BoneWeights()[3].Bones[0], 3);
}
