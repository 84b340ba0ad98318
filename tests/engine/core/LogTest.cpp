/*
 * Checks that the log hands a message to its subscribers whole but keeps just the beginning, and
 * that a logged failure carries its call trace.
 */
#include "engine/core/Log.h"

#include "engine/values/Text.h"
#include "support/EngineTest.h"

using namespace Engine;

class LogTest : public EngineTest {};

TEST_F(LogTest, OnlyTheBeginningOfALongMessageIsKept) {
    Log::SetPrinted(false);
    std::size_t heard = 0;
    Log::Written().Subscribe([&](const LogEntry& entry) { heard = entry.Message.size(); });
    // One byte for the x and two for each ü make 2000001 bytes, so a cut after an even number of
    // bytes would split a character.
    std::string message = "x";
    for (int i = 0; i < 1000000; ++i)
        message += "ü";
    Log::Error(message);
    Log::SetPrinted(true);
    EXPECT_EQ(heard, message.size());

    const std::string kept = Log::Recent().back().Message;
    EXPECT_LT(kept.size(), 10000u);
    EXPECT_TRUE(kept.starts_with("xüü"));
    EXPECT_EQ(ToUtf8(ToUtf32(kept)), kept) << "no character is cut in two";
}

TEST_F(LogTest, AFailureIsWrittenWithTheCallsThatLedToIt) {
    Log::Guard([] { throw FormatError("broken"); });
    EXPECT_GE(std::ranges::count(Log::Recent().back().Trace, '\n'), 3);
    const auto calls = [](const std::string& trace) { return std::ranges::count(trace, '\n'); };
    // The argument leaves out one call, which makes the trace one line shorter.
    EXPECT_EQ(calls(CallTrace()), calls(CallTrace(1)) + 1);
}
