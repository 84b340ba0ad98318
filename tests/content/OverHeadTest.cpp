#include "content/avatar/OverHead.h"
#include "engine/graphics/PictureTest.h"

using namespace Engine;
using Content::Avatar::BeforeWalls;

namespace {

using OverHeadTest = PictureTest;

}

TEST_F(OverHeadTest, ATextBeforeTheWallsLooksAsIfItWereOverTheHead) {
    SceneNode& head = NewNode("Head");
    SceneNode& text = head.AddChild("Text");
    auto& shift = text.Add<BeforeWalls>();
    constexpr Vector3 Corner(0.6f, 0.2f, 0);
    const auto seen = [&](const SceneNode& node) {
        return Camera->WorldToScreen(node.Transform().ToWorld(Corner));
    };
    for (const float reach : {0.35f, std::numeric_limits<float>::infinity()}) {
        shift._reach = reach;
        for (const Vector3& place : {Vector3(0, 1, 5), {-3, 0, 9}, {1, 1, 1}}) {
            head.Transform().SetPosition(place);
            Turn();
            EXPECT_LT(Distance(Vector2(seen(text)), Vector2(seen(head))), 0.1f);
            EXPECT_LT(seen(text).z, seen(head).z - 0.2f);
        }
    }
}

TEST_F(OverHeadTest, ATextDoesNotComeOutOfTheFloorAboveIt) {
    SceneNode& head = NewNode("Head");
    SceneNode& text = head.AddChild("Text");
    auto& shift = text.Add<BeforeWalls>();
    shift._reach = 1.6f;
    shift._rise = 0.2f;
    head.Transform().SetPosition({0, -3, 3});
    Turn();
    EXPECT_NEAR(text.Transform().Position().y, -2.8f, 0.01f);
}
