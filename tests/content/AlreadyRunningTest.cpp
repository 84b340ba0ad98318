#include "content/Game.h"
#include "support/UiTest.h"

namespace {

using namespace Engine;

using AlreadyRunningTest = UiTest;

TEST_F(AlreadyRunningTest, ASecondGameSaysSoAndCanBeClosed) {
    Content::Register();
    Content::StartScene("already-running");
    Turn();
    EXPECT_EQ(FindNode("Text")->Get<UiText>()->Text(), "The game is running already.");
    EXPECT_FALSE(Game.IsQuitting());
    Click(*FindNode("Close")->Get<Rectangle>());
    EXPECT_TRUE(Game.IsQuitting());
}

}
