#include "boot/InWorldTest.h"
#include "engine/device/Files.h"
#include "flow/analytics/GameSessionEvent.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Analytics::GameSessionEvent;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;
using testing::Pair;

using GameSessionTest = InWorldTest;

TEST(GameSession, FramesAreCountedInRangesOfTheFrameRate) {
    const Runtime game;
    const auto event = Make<GameSessionEvent>();
    for (const int fps : {-1, 0, 4, 5, 24, 25, 60})
        event->UpdateFPSHistogram(fps);
    event->Finish();
    const std::map<std::string, std::string> parameters(event->Parameters.begin(), event->Parameters.end());
    EXPECT_THAT(parameters,
        IsSupersetOf({Pair("fpsBin0to5", "Long:2"), Pair("fpsBin5to10", "Long:1"),
            Pair("fpsBin10to15", "Long:0"), Pair("fpsBin20to25", "Long:1"), Pair("fpsBin25to30", "Long:2"),
            Pair("theme", "Integer:0"), Pair("elapsedTime", "Double:0"), Pair("policestation", "Long:0")}));
}

TEST_F(GameSessionTest, APauseReportsWhereThePlayerHasBeen) {
    const SceneNode& cafe = Thing("Cafe");
    Player().TeleportTo(cafe.Transform().ToWorld({0, 0, -3.2f}), Axis::Forward).Forget();
    Turn(0.1, 60);
    const auto log = [] { return ReadTextFile(DataFolder() + "/events.log"); };
    EXPECT_THAT(log(), Not(HasSubstr("game_session")));
    Game.ReportPause(true);
    TurnUntil([&] { return log().find("game_session") != std::string::npos; });
    const std::string session = log().substr(log().find("game_session"));
    EXPECT_THAT(session, Not(HasSubstr("\"coffee\":\"Long:0\"")));
    EXPECT_THAT(session, HasSubstr("\"lake\":\"Long:0\""));
}
