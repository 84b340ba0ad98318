/*
 * Checks the text file that a journal appends its lines to: the time before each line, the file's
 * permissions and the limit on its size. The tests read the file back from the data folder after
 * adding lines.
 */
#include "engine/device/Journal.h"

#include "support/EngineTest.h"

using namespace Engine;
namespace fs = std::filesystem;

namespace {

class JournalTest : public EngineTest {};

TEST_F(JournalTest, WritesLinesWithTheirTimesForTheOwnerOnly) {
    using namespace std::chrono;
    Clock::SetUtcNow(sys_days(2024y / 3 / 7) + 15h + 4min + 5s + 600ms);
    const std::string path = DataFolder() + "/journal";
    // Each line gets a journal object of its own, so the second must append to what the first
    // left. The 600 ms are cut off, not rounded up.
    Journal(path).Add("begins");
    Journal(path).Add("goes on");
    EXPECT_EQ(ReadTextFile(path), "2024-03-07 15:04:05 begins\n2024-03-07 15:04:05 goes on\n");
    EXPECT_EQ(fs::status(path).permissions(), fs::perms::owner_read | fs::perms::owner_write);
    EXPECT_THROW(Journal(DataFolder() + "/missing/journal").Add("lost"), IoError);
}

TEST_F(JournalTest, ForgetsTheOldestLinesOnceItIsLong) {
    const std::string path = DataFolder() + "/journal";
    Journal journal(path);
    const std::string filler(10'000, '.');
    // About a million characters in all. The content must still begin with a year, so whole lines
    // are dropped.
    for (int i = 0; i < 100; ++i)
        journal.Add(std::to_string(i) + filler);
    const std::string content = ReadTextFile(path);
    EXPECT_LE(content.size(), Journal::LargestSize);
    EXPECT_THAT(content, testing::MatchesRegex("[0-9]{4}-[^\n]*\n(.|\n)*"));
    EXPECT_THAT(content, testing::EndsWith(" 99" + filler + "\n"));

    // One line longer than the whole limit must not keep later lines from being added.
    journal.Add(std::string(2 * Journal::LargestSize, '.'));
    journal.Add("later");
    EXPECT_THAT(ReadTextFile(path), testing::EndsWith(" later\n"));
}

}
