/*
 * Checks what rays, moving spheres, overlap queries and surface queries report about colliders
 * placed in a scene. The tests build nodes with AddAt or with the helpers of PhysicsTest, then ask
 * Physics straight away. No time passes between a change and the query after it, so a query has to
 * see the present state of the scene. Expected points and distances follow from the sizes and
 * positions set just before, and ExpectHit compares them with the hit.
 */
#include "engine/graphics/Primitives.h"
#include "physics/PhysicsTest.h"

using namespace Engine;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

const Vector3 Down = -Axis::Up;

template <class T>
T& AddAt(const Vector3& position) {
    SceneNode& node = NewNode("thing");
    node.Transform().SetPosition(position);
    return node.Add<T>();
}

// ASSERT_TRUE leaves this helper before the empty optional is read, but the calling test goes on.
// The const_cast is needed because a handle is made from a mutable collider, while callers may
// pass a const one. Tolerances are absolute, and those for point and normal apply to the length of
// the difference.
void ExpectHit(const std::optional<RaycastHit>& hit, const Collider& collider, const Vector3& point,
    const Vector3& normal, float distance) {
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->Collider, Handle<Collider>(const_cast<Collider&>(collider)));
    EXPECT_THAT(hit->Point, IsNear(point, 2e-3f));
    EXPECT_THAT(hit->Normal, IsNear(normal, 2e-3f));
    EXPECT_NEAR(hit->Distance, distance, 1e-3f);
}

}

class CastsTest : public PhysicsTest {};

TEST_F(CastsTest, RaysMeetEveryShapeWhereItIs) {
    auto& box = AddAt<BoxCollider>({0, 0, 0});
    box.SetSize({2, 1, 2});
    // The centre lifts the box by half its height, so its top is at 1 and a ray from height 10
    // travels 9.
    box.SetCenter({0, 0.5f, 0});
    auto& sphere = AddAt<SphereCollider>({10, 0, 0});
    sphere.SetRadius(2);
    auto& capsule = AddAt<CapsuleCollider>({20, 0, 0});
    // The height includes the round ends: 4 puts the top at 2. The sideways ray below meets the
    // straight part at x = 19.5, half a unit from the axis.
    capsule.SetHeight(4);
    auto& mesh = AddAt<MeshCollider>({30, 0, 0});
    mesh.SetMesh(Part<Primitives>().Plane());
    // The scaled plane reaches 1.5 to each side, from x = 28.5 to 31.5. That is why the ray at
    // 31.2 hits and the one at 31.6 misses.
    mesh.Transform().SetLocalScale({3, 1, 3});

    const auto fall = [](float x, float z = 0) { return Physics::Raycast({{x, 10, z}, Down}); };
    ExpectHit(fall(0.9f, 0.9f), box, {0.9f, 1, 0.9f}, Axis::Up, 9);
    ExpectHit(fall(10), sphere, {10, 2, 0}, Axis::Up, 8);
    ExpectHit(fall(20), capsule, {20, 2, 0}, Axis::Up, 8);
    ExpectHit(fall(31.2f, 1.2f), mesh, {31.2f, 0, 1.2f}, Axis::Up, 10);
    EXPECT_FALSE(fall(1.1f));
    EXPECT_FALSE(fall(31.6f));
    EXPECT_FALSE(Physics::Raycast({{30, -10, 0}, Axis::Up})) << "A mesh is seen from its front only.";
    ExpectHit(Physics::Raycast({{15, 0.5f, 0}, Axis::Right}), capsule, {19.5f, 0.5f, 0}, -Axis::Right, 4.5f);
    // The same ray as before, with a limit just short of the 4.5 it needs to reach the capsule.
    EXPECT_FALSE(Physics::Raycast({{15, 0.5f, 0}, Axis::Right}, 4.4f));
}

TEST_F(CastsTest, LargeGroundAndDistantPlacesAreExact) {
    auto& ground = Ground();
    ExpectHit(Physics::Raycast({{480, 100, -490}, Down}), ground, {480, 0, -490}, Axis::Up, 100);
    // At a low angle, as the camera looks far ahead.
    const Vector3 flat = Normalized(Vector3(1, -0.02f, 0));
    // The ray sinks 0.02 for each unit along x, so from height 2 it lands 100 further on, at x =
    // -300. The distance is measured along the ray: 100 * sqrt(1.0004) = 100.02.
    ExpectHit(Physics::Raycast({{-400, 2, 0}, flat}), ground, {-300, 0, 0}, Axis::Up, 100.02f);
    // The distance is how far the centre of the sphere moves, 5 - 0.5 = 4.5, while the point is
    // where its surface touches the ground.
    ExpectHit(Physics::SphereCast({{3, 5, 3}, Down}, 0.5f), ground, {3, 0, 3}, Axis::Up, 4.5f);
}

TEST_F(CastsTest, MovedAndChangedCollidersAreFoundAtOnce) {
    SceneNode& cart = NewNode("cart");
    SceneNode& load = cart.AddChild("load");
    auto& box = load.Add<BoxCollider>();
    const auto above = [](float x) { return Physics::Raycast({{x, 10, 0}, Down}); };
    EXPECT_TRUE(above(0));

    cart.Transform().SetPosition({5, 0, 0});
    EXPECT_FALSE(above(0));
    ExpectHit(above(5), box, {5, 0.5f, 0}, Axis::Up, 9.5f);
    // The scale of the parent stretches the box from 1 to 4 high, which moves its top from 0.5 to
    // 2.
    cart.Transform().SetLocalScale({1, 4, 1});
    ExpectHit(above(5), box, {5, 2, 0}, Axis::Up, 8);
    // Keeping the local place drops both the offset and the scale of the cart, so the box is back
    // at x = 0 with its top at 0.5.
    load.SetParent(nullptr, OnReparent::KeepLocalPlace);
    ExpectHit(above(0), box, {0, 0.5f, 0}, Axis::Up, 9.5f);

    box.SetSize({1, 3, 1});
    ExpectHit(above(0), box, {0, 1.5f, 0}, Axis::Up, 8.5f);
    box.SetEnabled(false);
    EXPECT_FALSE(above(0));
    box.SetEnabled(true);
    EXPECT_TRUE(above(0));
    load.SetActive(false);
    EXPECT_FALSE(above(0));
    load.SetActive(true);
    DestroyNow(load);
    EXPECT_FALSE(above(0));
}

TEST_F(CastsTest, ACastDoesNotHitWhatItBeginsIn) {
    auto& ball = AddAt<SphereCollider>({0, 0, 0});
    ball.SetRadius(3);
    auto& wall = Block({10, 0, 0}, {1, 5, 5});
    // The ray starts at the centre of the ball and passes out through its surface without a hit.
    // The first hit is the near face of the wall, at 10 - 0.5.
    ExpectHit(Physics::Raycast({{0, 0, 0}, Axis::Right}), wall, {9.5f, 0, 0}, -Axis::Right, 9.5f);
    // This sphere begins halfway through the surface of the ball, which also counts as beginning
    // in it. Its centre then moves from 3 to 9, where its front touches the wall at 9.5.
    ExpectHit(Physics::SphereCast({{3, 0, 0}, Axis::Right}, 0.5f), wall, {9.5f, 0, 0}, -Axis::Right, 6);
    // A sphere that touches the wall is blocked towards it, but not along it.
    ExpectHit(Physics::SphereCast({{9, 0, 0}, Axis::Right}, 0.5f), wall, {9.5f, 0, 0}, -Axis::Right, 0);
    EXPECT_FALSE(Physics::SphereCast({{9, 4, 0}, Axis::Up}, 0.5f));
}

TEST_F(CastsTest, LayersTriggersConditionsAndTheBufferLimitTheHits) {
    std::vector<Handle<Collider>> row;
    for (int i = 0; i < 4; ++i) {
        // The boxes are centred at x = 0, 2, 4 and 6, with gaps of 1 between them. The index is
        // also the layer, so a mask can pick out a single box.
        auto& box = Block({2.0f * static_cast<float>(i), 0, 0}, {1, 1, 1});
        box.Node().SetLayer(i);
        row.emplace_back(box);
    }
    static_cast<BoxCollider&>(*row[0]).SetTrigger(true);
    Ray ray{{-5, 0, 0}, Axis::Right};
    // The ray is captured by reference, so assigning a new one further down changes what this
    // casts. The room is the size of the buffer, and the returned count cuts it down to the hits
    // that were written.
    const auto hit = [&](const CastFilter& filter, std::size_t room = 8) {
        std::vector<RaycastHit> hits(room);
        hits.resize(static_cast<std::size_t>(Physics::Raycast(ray, hits, 100, filter)));
        std::vector<Handle<Collider>> colliders;
        for (const RaycastHit& each : hits)
            colliders.push_back(each.Collider);
        return colliders;
    };
    EXPECT_THAT(hit({}), ElementsAre(row[1], row[2], row[3]));
    EXPECT_THAT(hit({.Triggers = Triggers::Included}), ElementsAre(row[0], row[1], row[2], row[3]));
    EXPECT_THAT(hit({.Layers = LayerMask::Of(2)}), ElementsAre(row[2]));
    EXPECT_THAT(
        hit({.Accepts = [&](Collider& each) { return row[2] != each; }}), ElementsAre(row[1], row[3]));
    EXPECT_EQ(Physics::Raycast(ray, 100, {})->Collider, row[1]) << "The nearest one counts.";
    // With too little room the nearest hits have to be kept, not just the first ones found.
    EXPECT_THAT(hit({}, 2), ElementsAre(row[1], row[2]));
    EXPECT_THAT(hit({}, 0), ElementsAre());
    ray = {{11, 0, 0}, -Axis::Right};
    EXPECT_THAT(hit({}, 2), ElementsAre(row[3], row[2])) << "So also from the other side.";

    std::array<Handle<Collider>, 8> found;
    // The centre is in the gap between the boxes that end at 2.5 and begin at 3.5. A radius of 0.6
    // reaches both, and 0.4 reaches neither.
    EXPECT_EQ(Physics::OverlapSphere({3, 0, 0}, 0.6f, found), 2);
    EXPECT_EQ(Physics::OverlapSphere({3, 0, 0}, 0.4f, found), 0);
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 0}, 0.1f, found, {.Triggers = Triggers::Included}), 1);
    EXPECT_EQ(found[0], row[0]);
}

TEST_F(CastsTest, ASphereMeetsTheNearestTriangleOfATiltedMesh) {
    // The same three layers are built in both orders, so a cast that simply took the first or the
    // last triangle would fail in one of them.
    for (const std::array<float, 3>& levels : {std::array{0.0f, 1.0f, 2.0f}, std::array{2.0f, 1.0f, 0.0f}}) {
        std::vector<Vector3> corners;
        for (const float level : levels)
            corners.insert(corners.end(), {{-1, level, -1}, {-1, level, 3}, {3, level, -1}});
        auto& mesh = AddAt<MeshCollider>({levels[0] * 20, 0, 0});
        mesh.SetMesh(Make<Mesh>(corners, std::vector<Vector3>(9, Axis::Up), std::vector<Vector2>(9),
            Mesh::Indices{0, 1, 2, 3, 4, 5, 6, 7, 8}));
        const Transform& place = mesh.Transform();
        mesh.Transform().SetEuler({30, 50, 0});
        // Start, direction and expected values are given in the space of the mesh, so the tilt
        // does not change the numbers: 5 - 2 - 0.5 = 2.5.
        ExpectHit(Physics::SphereCast({place.ToWorld({0, 5, 0}), -place.Up()}, 0.5f), mesh,
            place.ToWorld({0, 2, 0}), place.Up(), 2.5f);
        // The sphere starts 0.2 below the top layer and overlaps it, so that layer is passed over.
        // The next one is 1.8 - 1 - 0.5 = 0.3 away.
        ExpectHit(Physics::SphereCast({place.ToWorld({0, 1.8f, 0}), -place.Up()}, 0.5f), mesh,
            place.ToWorld({0, 1, 0}), place.Up(), 0.3f);
    }
}

TEST_F(CastsTest, MirroredMeshesAreHitWhereTheyAreDrawn) {
    // A triangle that lies in one corner of its square.
    auto& mesh = AddAt<MeshCollider>({0, 0, 0});
    mesh.SetMesh(Make<Mesh>(std::vector<Vector3>{{0, 0, 0}, {0, 0, 1}, {1, 0, 0}},
        std::vector<Vector3>(3, Axis::Up), std::vector<Vector2>(3), Mesh::Indices{0, 1, 2}));
    const auto isAbove = [](float x) {
        const Ray fall{{x, 1, 0.2f}, Down};
        const bool isMet = Physics::Raycast(fall).has_value();
        // A very thin sphere has to agree with the ray, so that both kinds of cast treat mirroring
        // alike.
        EXPECT_EQ(Physics::SphereCast(fall, 0.01f).has_value(), isMet);
        return isMet;
    };
    EXPECT_TRUE(isAbove(0.2f));
    EXPECT_FALSE(isAbove(-0.2f));
    // A negative scale on one axis also reverses the winding of the triangle. It still has to be
    // hit from above, although meshes are met from the front only.
    mesh.Transform().SetLocalScale({-1, 1, 1});
    EXPECT_FALSE(isAbove(0.2f));
    EXPECT_TRUE(isAbove(-0.2f));
}

TEST_F(CastsTest, SurfacesAreGivenAsTrianglesThatFaceOutwards) {
    auto& box = Block({0, 1, 0}, {2, 4, 6});
    AddAt<SphereCollider>({20, 0, 0}).SetRadius(2);
    auto& mesh = AddAt<MeshCollider>({40, 5, 0});
    mesh.SetMesh(Part<Primitives>().Plane());
    mesh.Transform().SetLocalScale({-3, 1, 3});
    Block({60, 0, 0}, {1, 1, 1}).SetTrigger(true);
    // The area of the surface around a place, and the volume that it encloses.
    const auto measure = [](const Vector3& center) {
        const std::vector<Vector3> corners = Physics::Surfaces({center, Vector3(0.5f, 8, 0.5f)});
        float area = 0;
        float volume = 0;
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
            // Half the cross product has the area of the triangle as its length and points to the
            // side the triangle faces.
            const Vector3 normal = Cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]) * 0.5f;
            area += Length(normal);
            // Adds the signed volume of the pyramid between the triangle and the centre. A
            // triangle that faced inwards would subtract, so the sum also checks the direction.
            volume += Dot(corners[i] - center, normal) / 3;
        }
        return Vector2(area, volume);
    };
    // The sides of 2, 4 and 6 give an area of 2 * (8 + 12 + 24) = 88 and a volume of 48. The
    // bounds asked for are narrower than the box, so its triangles have to come whole and not cut
    // off.
    EXPECT_THAT(measure(box.Transform().Position()), IsNear(Vector2(88, 48), 1e-3f));
    EXPECT_THAT(measure({20, 0, 0}), IsNear(Vector2(50.3f, 33.5f), 7))
        << "The triangles only approximate the ball.";
    // The plane is 3 by 3 and lies 1 above the centre, which gives 9 * 1 / 3 = 3. If mirroring
    // turned it over, the volume would be -3.
    EXPECT_THAT(measure({40, 4, 0}), IsNear(Vector2(9, 3), 1e-3f)) << "A plane faces up, also mirrored.";
    EXPECT_EQ(measure({60, 0, 0}), Vector2(0, 0)) << "Triggers have none.";
}
