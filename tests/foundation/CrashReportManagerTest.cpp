#include "foundation/analytics/CrashReportManager.h"
#include "engine/values/Text.h"
#include "support/EngineTest.h"

namespace {

using Engine::Log;
using Vostra::VXCore::Analytics::CrashReportManager;

class CrashReportManagerTest : public EngineTest {
protected:
    // Logs an exception, always from the same place in the code, as the frame loop does.
    static void Fail(const std::string& words) {
        Log::Exception(std::make_exception_ptr(Engine::IoError(words)));
    }

    static std::string Reports() {
        const std::string path = Engine::DataFolder() + "/crash-reports.log";
        return std::filesystem::exists(path) ? Engine::ReadTextFile(path) : "";
    }

    static std::size_t CountReports() { return Engine::Split(Reports(), " Exception ").size() - 1; }
};

TEST_F(CrashReportManagerTest, ReportsExceptionsButNotTheSameOneTwiceInARow) {
    const auto manager = CrashReportManager::Instance();
    Fail("too early");
    manager->Initialize();
    for (const char* words : {"first", "first", "second", "first"}) {
        Fail(words);
        Log::Error("No exception");
    }
    std::thread([] { Fail("elsewhere"); }).join();
    EXPECT_EQ(CountReports(), 4u);
    EXPECT_THAT(Reports(),
        testing::HasSubstr("[CrashReportManager] HandleException - Condition: Engine.IoError: first - "
                           "StackTrace: Engine.IoError: first\n"));

    manager->Dispose();
    Fail("too late");
    EXPECT_EQ(CountReports(), 4u);
}

TEST_F(CrashReportManagerTest, ReportsExceptionsThatItIsGiven) {
    const auto manager = CrashReportManager::Instance();
    const auto failure = std::make_exception_ptr(Engine::FormatError("odd"));
    manager->CrashReportingSetUserId("u1");
    manager->LogException(failure, "While reading");
    EXPECT_THAT(Reports(),
        testing::MatchesRegex(".* User u1\n.* While reading\n.* Exception Engine.FormatError: odd\n"));

    // Reported once directly, and once because it is logged.
    manager->Initialize();
    manager->LogException(failure);
    EXPECT_EQ(CountReports(), 3u);
}

}
