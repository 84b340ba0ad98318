#include "player/cameras/CameraWalls.h"

#include "engine/cameras/VirtualCamera.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/Primitives.h"
#include "engine/scene/Scene.h"
#include "physics/BoxCollider.h"
#include "physics/Rigidbody.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraWalls;

namespace {

constexpr int Walls = 9;
constexpr int Rooms = 10;
constexpr int Outlines = 16;

class CameraWallsTest : public EngineTest {
protected:
    CameraWallsTest() {
        SceneNode& node = NewNode("Camera");
        node.SetTag("MainCamera");
        Main = node.Add<Camera>();
    }

    Handle<Camera> Main;
};

}

TEST_F(CameraWallsTest, TheViewComesCloseQuicklyAndGoesBackInItsOwnTime) {
    SceneNode& wall = NewNode("Wall");
    wall.SetLayer(Walls);
    wall.Transform().SetPosition({0, 0, -2});
    wall.Add<BoxCollider>().SetSize({4, 4, 0.2f});
    SceneNode& post = NewNode("Post");
    post.Transform().SetPosition({0, 0, -1});
    post.Add<BoxCollider>().SetSize({0.2f, 4, 0.2f});
    auto& limit = NewNode("View").Add<CameraWalls>();
    limit._leftOut._walls = LayerMask::Of(Walls);
    Turn(0.02, 2);

    const auto distance = [&](float seconds) { return -limit.Limit({0, 0, -5}, {0, 0, 0}, seconds).z; };
    const float near = distance(10);
    EXPECT_LT(near, 1.9f) << "It stays on this side of the wall, whatever else is in between.";
    EXPECT_GT(near, 1.4f);
    wall.SetActive(false);
    const float later = distance(0.1f);
    EXPECT_GT(later, near);
    EXPECT_LT(later, 3);
    EXPECT_FLOAT_EQ(distance(10), 5);
}

TEST_F(CameraWallsTest, InANarrowRoomTheCameraLooksThroughTheHouse) {
    SceneNode& house = NewNode("House");
    house.Transform().SetPosition({0, 0, -2});
    auto& outside = house.Add<MeshRenderer>();
    outside.SetMesh(Part<Primitives>().Box());
    outside.SetSharedMaterial(Make<Material>(Part<BuiltInShaders>().Unlit()));
    house.Add<Shell>()._outerSide = {outside};
    SceneNode& wall = house.AddChild("Wall");
    wall.SetLayer(Walls);
    wall.Add<BoxCollider>().SetSize({4, 4, 0.2f});
    wall.Add<OuterWall>();
    SceneNode& air = house.AddChild("Air");
    air.SetLayer(Rooms);
    air.Transform().SetPosition({});
    air.Add<BoxCollider>().SetTrigger(true);
    const auto roomsBesideWall = [&] {
        const auto view = Main->Get<ClearView>();
        return view->_wall.A == 1 ? view->_rooms.size() : 0;
    };
    auto& limit = NewNode("View").Add<CameraWalls>();
    limit._leftOut._walls = LayerMask::Of(Walls);
    limit._leftOut._rooms = LayerMask::Of(Rooms);
    limit._nearest = 1.6f;
    const auto isSeen = [&] { return !Part<VisibleWorld>().Collect(*Main).Meshes.empty(); };
    const auto hasShadow = [&] {
        // From a large box around the origin.
        const Matrix4 toShadow =
            glm::translate(Matrix4(1), Vector3(0.5f)) * glm::scale(Matrix4(1), Vector3(0.01f));
        return !Part<VisibleWorld>().CollectShadowCasters(*Main, toShadow).Meshes.empty();
    };
    Main->Transform().SetPosition({0, 0, -5});

    // The player leans on the wall in the second case.
    for (const float distance : {0.6f, 0.3f}) {
        wall.Transform().SetPosition({0, 0, -distance - 0.1f});
        air.Get<BoxCollider>()->SetSize({1, 1, 2 * distance});
        Turn(0.02, 2);
        EXPECT_FLOAT_EQ(limit.Limit({0, 0, -5}, {0, 0, 0}, 10).z, -1.6f) << distance;
        EXPECT_NEAR(Main->Get<ClearView>()->_cut.DistanceTo({0, 0, 0}), distance, 1e-4f)
            << "What is in the room stays whole.";
        EXPECT_FALSE(isSeen());
        EXPECT_TRUE(hasShadow());
        EXPECT_EQ(roomsBesideWall(), 1);
    }
    wall.SetActive(false);
    EXPECT_NEAR(limit.Limit({0, 0, -5}, {0, 0, 0}, 10).z, -1.6f, 0.01f) << "It doesn't leave through a door.";
    EXPECT_FALSE(isSeen());

    // When he comes home, it follows him through the door.
    air.SetActive(false);
    limit.Limit({0, 0, -5}, {0, 0, 0}, 10);
    air.SetActive(true);
    EXPECT_EQ(limit.Limit({0, 0, -5}, {0, 0, 0}, 10).z, -5);
    EXPECT_EQ(Main->Get<ClearView>()->_cut, ClearView::NoCut);
    EXPECT_TRUE(isSeen());
    EXPECT_EQ(roomsBesideWall(), 0);

    // From outside, the whole house vanishes, and the camera keeps its distance.
    wall.SetActive(true);
    air.SetActive(false);
    EXPECT_EQ(limit.Limit({0, 0, -5}, {0, 0, 0}, 10).z, -5);
    EXPECT_EQ(Main->Get<ClearView>()->_cut, ClearView::NoCut);
    EXPECT_FALSE(isSeen());

    // Whoever stands on its porch is seen from near, with the porch around him.
    SceneNode& roof = house.AddChild("Roof");
    roof.SetLayer(Walls);
    roof.Transform().SetPosition({0, 1, 0});
    roof.Add<BoxCollider>().SetSize({4, 0.2f, 0.4f});
    EXPECT_NEAR(limit.Limit({0, 0, -5}, {0, 0, 0}, 10).z, -1.6f, 0.01f);
    EXPECT_EQ(Main->Get<ClearView>()->RestOf(house.Transform().Position()), 1);
    EXPECT_EQ(roomsBesideWall(), 1);
}

TEST_F(CameraWallsTest, InTheCornerOfARoomTheCameraMovesAsideAndBelowACeilingItGoesDown) {
    SceneNode& house = NewNode("House");
    house.Add<Shell>();
    SceneNode& air = house.AddChild("Air");
    air.SetLayer(Rooms);
    air.Add<BoxCollider>().SetTrigger(true);
    air.Get<BoxCollider>()->SetCenter({-1.6f, 0, 1.6f});
    air.Get<BoxCollider>()->SetSize({4, 4, 4});
    const auto addWall = [&](const Vector3& place, const Vector3& size) {
        SceneNode& wall = house.AddChild("Wall");
        wall.SetLayer(Walls);
        wall.Transform().SetPosition(place);
        wall.Add<BoxCollider>().SetSize(size);
    };
    addWall({0, 0, -0.5f}, {8, 8, 0.2f});
    addWall({0.5f, 0, 0}, {0.2f, 8, 8});
    auto& limit = NewNode("View").Add<CameraWalls>();
    limit._leftOut._walls = LayerMask::Of(Walls);
    limit._leftOut._rooms = LayerMask::Of(Rooms);
    limit._nearest = 2;
    Turn(0.02, 2);
    const Vector3 behindWall = limit.Limit({0, 0, -5}, {0, 0, 0}, 10);
    EXPECT_LT(behindWall.x, -0.5f) << "There is more to see on that side.";
    EXPECT_NEAR(behindWall.z, -2, 0.01f);

    addWall({0, 1, 0}, {8, 0.2f, 8});
    const Vector3 belowCeiling = limit.Limit({0, 4, 3}, {0, 0, 0}, 10);
    EXPECT_LT(belowCeiling.y, 0.8f);
    EXPECT_GT(belowCeiling.z, 1.7f) << "It keeps its distance.";
}

TEST_F(CameraWallsTest, AThingThatStandsAloneFadesAndDoesNotMoveTheCamera) {
    const auto addTree = [](const Vector3& place) -> SceneNode& {
        SceneNode& tree = NewNode("Tree");
        tree.Transform().SetPosition(place);
        SceneNode& crown = tree.AddChild("Crown");
        crown.SetLayer(Walls);
        crown.Add<BoxCollider>().SetSize({1, 4, 1});
        crown.Add<StandingThing>();
        return tree;
    };
    const SceneNode& near = addTree({0, 0, -1});
    addTree({3, 0, -1});
    auto& limit = NewNode("View").Add<CameraWalls>();
    limit._leftOut._walls = LayerMask::Of(Walls);
    limit._nearest = 1.6f;
    Turn(0.02, 2);
    const Vector3 far(0, 0, -2.5f);
    const auto restOfTree = [&] { return Main->Get<ClearView>()->RestOf(near.Transform().Position()); };
    EXPECT_EQ(limit.Limit(far, {}, 0.1f), far);
    EXPECT_GT(restOfTree(), 0);
    EXPECT_LT(restOfTree(), 1);
    limit.Limit(far, {}, 10);
    EXPECT_EQ(restOfTree(), 0);
    EXPECT_EQ(Main->Get<ClearView>()->_gaps.size(), 1);
    EXPECT_EQ(Main->Get<ClearView>()->_cut, ClearView::NoCut);

    // A vehicle has run against the tree, and hides nothing that it stands before.
    SceneNode& car = NewNode("Car");
    car.Add<Rigidbody>();
    limit.Node().SetParent(&car);
    limit._leftOut._ignored = 2.2f;
    limit.Limit(far, {}, 10);
    EXPECT_EQ(restOfTree(), 1);
    EXPECT_FALSE(Main->Get<ClearView>()->_showsHiddenBody) << "He is inside of his vehicle.";

    limit.Node().SetParent(nullptr);
    limit._leftOut._ignored = 0;
    limit.Limit(far, {}, 10);
    EXPECT_TRUE(Main->Get<ClearView>()->_showsHiddenBody);
    limit.Node().SetActive(false);
    limit.Limit(far, {}, 10);
    EXPECT_EQ(restOfTree(), 1) << "Another camera has taken over.";
}

TEST_F(CameraWallsTest, ATreeInAGardenFadesWithoutTheHouse) {
    SceneNode& house = NewNode("House");
    house.Transform().SetPosition({0, 0, 9});
    house.Add<Shell>();
    SceneNode& crown = house.AddChild("Crown");
    crown.SetLayer(Outlines);
    crown.Transform().SetPosition({0, 0, -1});
    crown.Add<BoxCollider>().SetSize({1, 4, 1});
    auto& tree = crown.Add<StandingThing>();
    tree._foot = {0, 0, -10};
    auto& limit = NewNode("View").Add<CameraWalls>();
    limit._leftOut._outlines = LayerMask::Of(Outlines);
    Turn(0.02, 2);
    limit.Limit({0, 0, -2.5f}, {}, 10);
    EXPECT_EQ(Main->Get<ClearView>()->RestOf(tree.Place()), 0);
}
