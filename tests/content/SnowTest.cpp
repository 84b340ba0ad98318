#include "content/building/Shapes.h"
#include "engine/graphics/PictureTest.h"
#include "things/props/SnowController.h"

using namespace Engine;

namespace {

using SnowTest = PictureTest;

}

TEST_F(SnowTest, AllThatFacesUpTurnsWhite) {
    NewNode("Sun").Add<Light>().Transform().SetEuler({60, 20, 0});
    SceneNode& house = NewNode("House");
    Content::AddBox(house, "Walls", {150, 70, 50}, {{0, -3, 8}, Vector3(3)});
    const Vector3 top(0, -1.5f, 8);
    const Vector3 front(0, -2, 6.5f);
    auto& snow = house.Add<SnowController>();
    const Image summer = Draw();

    snow._snow = true;
    const Image winter = Draw();
    EXPECT_LT(Seen(summer, top).B, 100);
    EXPECT_GT(Seen(winter, top).B, 180);
    EXPECT_THAT(Seen(winter, front), IsNear(Seen(summer, front)));

    snow._snow = false;
    EXPECT_THAT(Seen(Draw(), top), IsNear(Seen(summer, top)));
}

TEST_F(SnowTest, SteepHillsAreWhiteWithoutStripes) {
    NewNode("Sun").Add<Light>().Transform().SetEuler({60, 20, 0});
    SceneNode& hill = NewNode("Hill");
    Content::AddBox(hill, "Slope", {60, 110, 50}, {{0, -0.64f, 14.77f}, {12, 2, 6}, {-50, 0, 0}});
    hill.Add<SnowController>()._snow = true;
    const Image winter = Draw();
    for (float x = -4; x <= 4; x += 0.5f)
        EXPECT_THAT(Seen(winter, {x, 0, 14}), IsNear(Seen(winter, {0, 0, 14}))) << x;
}
