#include "content/hud/HealthBars.h"
#include "engine/graphics/PictureTest.h"

using namespace Engine;

namespace {

using HealthBarTest = PictureTest;

}

TEST_F(HealthBarTest, TurnsTowardsThePlayersView) {
    SceneNode& enemy = NewNode("Enemy");
    enemy.Transform().SetPosition({0, -1, 8});
    enemy.Transform().SetEuler({0, 90, 0});
    auto& bar = Content::AddHealthBar(enemy, 1);
    bar.Show();
    Draw();
    EXPECT_NEAR(bar.Transform().Forward().z, 1, 1e-3);
}

TEST_F(HealthBarTest, StaysSmallWhenTheCameraJumpsCloseToIt) {
    SceneNode& enemy = NewNode("Enemy");
    enemy.Transform().SetPosition({0, -1, 8});
    auto& bar = Content::AddHealthBar(enemy, 1);
    bar.Show();
    Turn();
    EXPECT_EQ(bar.Transform().LocalScale().x, 1);
    const PhaseWork jumping(Phase::Cameras, [this] { Camera->Transform().SetPosition({0, 0, 7}); });
    Turn();
    EXPECT_LT(bar.Transform().LocalScale().x, 0.3f);
}
