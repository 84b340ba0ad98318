#include "engine/graphics/StandIns.h"

#include "PictureTest.h"

#include <set>

using namespace Engine;

class StandInsTest : public PictureTest {
protected:
    std::size_t TrianglesAt(MeshRenderer& thing, float distance) {
        thing.Transform().SetPosition({0, 0, distance});
        Draw();
        return Part<Graphics>().LastFrame().Triangles;
    }
};

TEST_F(StandInsTest, DistantObjectsHaveFewerTriangles) {
    MeshRenderer& ball = AddBox({0, 0, 3}, Plain(Color::White));
    ball.SetMesh(Part<Primitives>().Sphere());
    const std::size_t near = TrianglesAt(ball, 2);
    EXPECT_LT(TrianglesAt(ball, 40) * 4, near);
    EXPECT_EQ(TrianglesAt(ball, 2), near);

    // For a mesh made at run time, simpler versions are prepared first.
    const Ref<Mesh> mesh = MakeCapsule(0.5f, 1);
    ball.SetMesh(mesh);
    EXPECT_EQ(TrianglesAt(ball, 40), near);
    Part<StandIns>().Prepare(mesh, {0.2f}, 0.2f, ThinningKeeps::RoundThings);
    TurnUntil([&] { return &Part<StandIns>().For(*mesh, StandIns::Use::InView, 1) != mesh.Get(); });
    EXPECT_LT(TrianglesAt(ball, 60) * 4, near);
    EXPECT_EQ(TrianglesAt(ball, 2), near);
}

TEST_F(StandInsTest, ALongObjectThatBeginsNearbyKeepsItsDetail) {
    const auto row = Make<Mesh>();
    const auto ballAt = [](float z) {
        return PlacementMatrix(Vector3(0, 0, z), Quaternion(1, 0, 0, 0), Vector3(1));
    };
    row->Combine(
        {{Part<Primitives>().Sphere(), 0, ballAt(0)}, {Part<Primitives>().Sphere(), 0, ballAt(160)}});
    MeshRenderer& street = AddBox({0, 0, 3}, Plain(Color::White));
    street.SetMesh(row);
    const std::size_t all = TrianglesAt(street, 2);
    Part<StandIns>().Prepare(row, {0.2f}, 0.2f, ThinningKeeps::Faces);
    TurnUntil([&] { return Part<StandIns>().Find(*row) != nullptr; });
    EXPECT_EQ(TrianglesAt(street, 2), all);
    EXPECT_LT(TrianglesAt(street, 60) * 2, all);
}

TEST_F(StandInsTest, AThinnedSurfaceHasNoHolesAndFollowsTheSameBones) {
    const Ref<Mesh> ball = MakeCapsule(0.5f, 1);
    std::vector<BoneWeight> weights;
    for (const Vector3& position : ball->Positions())
        weights.push_back({{static_cast<std::uint16_t>(position.y < 0 ? 0 : 1)}, {1}});
    ball->SetBoneWeights(std::move(weights));
    for (const ThinningKeeps keeps :
        {ThinningKeeps::RoundThings, ThinningKeeps::Faces, ThinningKeeps::OutlineOnly}) {
        const Ref<Mesh> thin = Thinned(*ball, 0.15f, keeps);
        const Mesh::Indices& indices = thin->SubMesh(0);
        EXPECT_LT(indices.size() * 3, ball->SubMesh(0).size());
        const auto placeOf = [&](std::size_t i) {
            const Vector3& place = thin->Positions()[indices[i]];
            return std::array{place.x, place.y, place.z};
        };
        std::set<std::array<std::array<float, 3>, 2>> edges;
        for (std::size_t i = 0; i < indices.size(); ++i)
            edges.insert({placeOf(i), placeOf(i % 3 == 2 ? i - 2 : i + 1)});
        for (const auto& [from, to] : edges)
            EXPECT_TRUE(edges.contains({to, from}));
        for (std::size_t i = 0; i < thin->Positions().size(); ++i)
            EXPECT_EQ(thin->BoneWeights()[i].Bones[0], thin->Positions()[i].y < 0 ? 0 : 1);
    }
}

TEST_F(StandInsTest, APoleThatIsThinnerThanACellDoesNotVanish) {
    const Vector3 size(0.08f, 3, 0.08f);
    for (const float place : {0.0f, 0.1f, 7.33f}) {
        const auto pole = Make<Mesh>();
        pole->Combine({{Part<Primitives>().Cylinder(), 0,
            PlacementMatrix(Vector3(place), Quaternion(1, 0, 0, 0), size)}});
        const Ref<Mesh> thin = Thinned(*pole, 0.2f, ThinningKeeps::Faces);
        EXPECT_FALSE(thin->SubMesh(0).empty()) << place;
        EXPECT_LT(thin->SubMesh(0).size() * 3, pole->SubMesh(0).size()) << place;
        EXPECT_GT(thin->Bounds().Size().x, size.x / 2) << place;
        EXPECT_GT(thin->Bounds().Size().z, size.z / 2) << place;
    }
}

TEST_F(StandInsTest, ASeamThatIsNarrowerThanACellKeepsItsWidth) {
    constexpr float Seam = 0.013f;
    constexpr std::uint32_t Steps = 20;
    for (const float place : {0.03f, 0.195f, 0.31f}) {
        std::vector<Vector3> positions;
        std::vector<Color32> colors;
        Mesh::Indices indices;
        const auto addStrip = [&](float left, float right, const Color& color) {
            for (std::uint32_t row = 0; row <= Steps; ++row) {
                for (std::uint32_t column = 0; column <= Steps; ++column) {
                    const auto i = static_cast<std::uint32_t>(positions.size());
                    const Vector2 share = Vector2(column, row) / static_cast<float>(Steps);
                    positions.emplace_back(std::lerp(left, right, share.x), share.y * 2, 0);
                    colors.emplace_back(color);
                    if (row > 0 && column > 0)
                        indices.insert(
                            indices.end(), {i, i - 1, i - Steps - 2, i, i - Steps - 2, i - Steps - 1});
                }
            }
        };
        addStrip(-1, place, Color::White);
        addStrip(place, place + Seam, Color::Black);
        addStrip(place + Seam, 1, Color::White);
        const auto wall = Make<Mesh>(positions, std::vector(positions.size(), Axis::Forward),
            std::vector<Vector2>(positions.size()), indices);
        wall->SetColors(std::move(colors));

        const Ref<Mesh> thin = Thinned(*wall, 0.2f, ThinningKeeps::RoundThings);
        EXPECT_LT(thin->SubMesh(0).size() * 3, indices.size()) << place;
        std::set<float> dark;
        for (const std::uint32_t vertex : thin->SubMesh(0)) {
            if (thin->Colors()[vertex] == Color32(Color::Black))
                dark.insert(thin->Positions()[vertex].x);
        }
        ASSERT_FALSE(dark.empty()) << place;
        EXPECT_EQ(*dark.begin(), place);
        EXPECT_EQ(*dark.rbegin(), place + Seam);
    }
}
