#include "player/cameras/CameraWalls.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Scene.h"
#include "physics/BoxCollider.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraWalls;

namespace {

constexpr int Walls = 9;
constexpr int Body = 8;

class CameraWallsTest : public EngineTest {};

}

TEST_F(CameraWallsTest, TheViewComesCloseAtOnceAndGoesBackInItsOwnTime) {
    SceneNode& main = NewNode("Camera");
    main.SetTag("MainCamera");
    auto& camera = main.Add<Camera>();
    SceneNode& wall = NewNode("Wall");
    wall.SetLayer(Walls);
    wall.Transform().SetPosition({0, 0, -2});
    wall.Add<BoxCollider>().SetSize({4, 4, 0.2f});
    SceneNode& post = NewNode("Post");
    post.Transform().SetPosition({0, 0, -1});
    post.Add<BoxCollider>().SetSize({0.2f, 4, 0.2f});
    auto& limit = NewNode("View").Add<CameraWalls>();
    limit._layers = LayerMask::Of(Walls);
    limit._body = LayerMask::Of(Body);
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
    EXPECT_TRUE(camera.Layers().Has(Body));

    wall.SetActive(true);
    wall.Transform().SetPosition({0, 0, -0.8f});
    distance(0.1f);
    EXPECT_FALSE(camera.Layers().Has(Body)) << "His own head would be all that he sees.";
    limit.Node().SetActive(false);
    EXPECT_TRUE(camera.Layers().Has(Body));
}
