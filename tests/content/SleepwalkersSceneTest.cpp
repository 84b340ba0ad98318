#include "activities/shooter/enemies/Enemy.h"
#include "content/Game.h"
#include "support/UiTest.h"

namespace {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Shooter::Enemy::Enemy;

using SleepwalkersSceneTest = UiTest;

TEST_F(SleepwalkersSceneTest, TheSceneOpensAloneAndEachClickAddsARowAndAColumn) {
    Content::Register();
    Content::StartScene("zombies");
    Turn(0.1, 2);
    const UiText& title = *FindNode("Title")->Get<UiText>();
    EXPECT_LE(title.MeasureLayout(0)->Preferred, title.Rectangle().Width()) << "It breaks within its word.";
    for (const char* const button : {"More", "More", "Start"}) {
        Click(*FindNode(button)->Get<Rectangle>());
        Turn(0.1, 2);
    }
    EXPECT_EQ(FindAll<Enemy>().size(), 4);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

}
