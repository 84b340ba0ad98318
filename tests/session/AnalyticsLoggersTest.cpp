#include "engine/device/DeviceInfo.h"
#include "engine/values/Text.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/analytics/events/AccountEvents.h"
#include "session/analytics/AnalyticsLoggerProvider.h"
#include "session/analytics/AnalyticsSdkManager.h"
#include "session/device/BundleCodePlugin.h"
#include "session/device/LocalPlugins.h"
#include "support/EngineTest.h"
#include "world/analytics/ReportPlayerEvent.h"
#include "world/analytics/ScreenFlowEvent.h"

#include <nlohmann/json.hpp>

namespace {

using namespace Quenlow::Zimbary::Gameplay::Analytics;
using Engine::Make;
using Engine::Ref;
using Engine::Task;
using GameAnalyticsEvent::ReportPlayerEvent;
using GameAnalyticsEvent::ScreenFlowEvent;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Vostra::VXCore::Analytics::AnalyticsManager;

class AnalyticsLoggersTest : public EngineTest {
protected:
    AnalyticsLoggersTest() {
        Quenlow::Zimbary::Plugins::RegisterLocalPlugins();
        const auto provider = Make<AnalyticsLoggerProvider>([this] { return Account; });
        Await(provider->Init());
        Await(AnalyticsManager::Instance()->Init(provider, provider, provider, provider));
    }

    // The lines of a log file in the data folder, without their times.
    static std::vector<std::string> Lines(const std::string& file) {
        constexpr std::size_t TimeLength = 20;
        std::vector<std::string> lines;
        const std::string path = Engine::DataFolder() + "/" + file;
        if (!std::filesystem::exists(path))
            return lines;
        for (const std::string& line :
            Engine::Split(Engine::ReadTextFile(path), "\n", Engine::EmptyParts::Remove))
            lines.push_back(line.substr(TimeLength));
        return lines;
    }

    // The parameters of the latest event in the backend platform's log.
    static nlohmann::json Latest() {
        const std::string line = Lines("events.log").back();
        return nlohmann::json::parse(line.substr(line.find(' ')));
    }

    PlayerAccount Account;
};

TEST_F(AnalyticsLoggersTest, TheBackendGetsEverythingButTheDevicesId) {
    Make<ScreenFlowEvent>("Store")->SendImmediate();
    EXPECT_THAT(Lines("events.log"), ElementsAre(HasSubstr("screen_flow {\"screenName\":\"Store\",")));
    const nlohmann::json parameters = Latest();
    EXPECT_EQ(parameters.size(), 1u + 21u);
    EXPECT_FALSE(parameters.contains("deviceId"));
    EXPECT_EQ(parameters["sourceAppMarket"], "googleplay");
    EXPECT_EQ(parameters["platform"], "android");
    EXPECT_EQ(parameters["systemOsName"], "linux");
    EXPECT_EQ(parameters["manufacturer"], "unknown");
    EXPECT_EQ(parameters["userGroup"], "local");
    EXPECT_EQ(parameters["isLoggedIn"], "Boolean:False");

    Account = {"UserA", true};
    Make<ReportPlayerEvent>("u1", "Other", "He\nsings")->SendImmediate();
    EXPECT_EQ(Latest()["userId"], "UserA");
    EXPECT_EQ(Latest()["isLoggedIn"], "Boolean:True");
    EXPECT_EQ(Latest()["explanation"], "He\nsings");
    EXPECT_EQ(Lines("events.log").size(), 2u);
}

TEST_F(AnalyticsLoggersTest, TheSdkGetsNamesOnceItIsReady) {
    Make<ScreenFlowEvent>("Store")->SendImmediate();
    EXPECT_THAT(Lines("analytics-sdk.log"), IsEmpty());
    Await(AnalyticsSdkManager::Instance()->Initialize());
    EXPECT_THAT(Lines("analytics-sdk.log"), ElementsAre("Begins"));
    Make<ReportPlayerEvent>("u1", "", "")->SendImmediate();
    AnalyticsLoggerProvider::SetUserId("u1");
    EXPECT_THAT(Lines("analytics-sdk.log"), ElementsAre("Begins", "screen_flow", "report_player", "User u1"));
    EXPECT_EQ(Lines("events.log").back(), "User u1");
}

TEST_F(AnalyticsLoggersTest, OtherThreadsReachBothToo) {
    Await(AnalyticsSdkManager::Instance()->Initialize());
    Account = {"UserA", true};
    std::thread([] { Make<ScreenFlowEvent>("Store")->Send(); }).join();
    EXPECT_EQ(Lines("analytics-sdk.log").back(), "screen_flow");
    Turn();
    // Events of other threads name the player that the main thread's latest event named.
    EXPECT_EQ(Latest()["userId"], "");
    EXPECT_EQ(Lines("events.log").size(), 1u);
}

TEST_F(AnalyticsLoggersTest, TheGameSetsTheRevisionsOfTheLibrarysEvents) {
    using namespace Vostra::VXCore::Analytics::DefaultEvents;
    EXPECT_EQ(Make<SignUpEvent>(true, AccountFailure::Reason::None)->Revision(), 3);
    EXPECT_EQ(Make<OpenEvent>(false)->Revision(), 0);
}

TEST_F(AnalyticsLoggersTest, AnSdkThatCannotBeUsedStaysOff) {
    class Sdk final : public Engine::Counted, public IAnalyticsSdk {
    public:
        Task<DependencyStatus> CheckAndFixDependencies() override { return Status.Task(); }

        void LogEvent(const std::string&) override {}

        void SetUserId(const std::string&) override {}

        Engine::TaskSource<DependencyStatus> Status;
    };

    const auto missing = Make<Sdk>();
    missing->Status.TrySetResult(IAnalyticsSdk::DependencyStatus::Unavailable);
    const auto manager = Make<AnalyticsSdkManager>(missing);
    Await(manager->Initialize());
    EXPECT_FALSE(manager->IsInitialized());

    const auto broken = Make<Sdk>();
    broken->Status.TrySetFailure(Engine::IoError("No disk"));
    EXPECT_THROW(Await(Make<AnalyticsSdkManager>(broken)->Initialize()), Engine::IoError);
    EXPECT_THAT(Logged(Engine::LogLevel::Error), ElementsAre(HasSubstr("Unavailable"), HasSubstr("No disk")));
}

TEST_F(AnalyticsLoggersTest, TheBuildNumberIsReadOnce) {
    using Quenlow::Zimbary::Plugins::BundleCodePlugin;
    EXPECT_EQ(BundleCodePlugin().Code(), "1");
    EXPECT_EQ(BundleCodePlugin().Code(), "1");
    EXPECT_THAT(Logged(Engine::LogLevel::Info), testing::Contains("Bundle code: 1").Times(1));
}

}
