/*
 * Checks a repeating timer first with a clock that moves only by Turn, so tick counts are exact,
 * and then under a live runtime where real time passes. The callbacks count, throw or release a
 * semaphore, and the tests read the results afterwards.
 */
#include "engine/net/PeriodicTimer.h"
#include "support/EngineTest.h"

#include <semaphore>

namespace {

using namespace Engine;
using namespace std::chrono_literals;

class PeriodicTimerTest : public EngineTest {};

TEST_F(PeriodicTimerTest, TicksWithTheClockWhileItRuns) {
    int ticks = 0;
    bool isOnMainThread = true;
    PeriodicTimer timer(1s, [&] {
        ++ticks;
        isOnMainThread = IsMainThread();
    });
    Turn(5);
    EXPECT_EQ(ticks, 0);

    timer.Start();
    Turn(0.5);
    EXPECT_EQ(ticks, 0);
    timer.Start(); // changes nothing
    // The second Start has not begun a new interval: 0.5 and 0.5 seconds since the first one make
    // the full second.
    Turn(0.5);
    EXPECT_EQ(ticks, 1);
    EXPECT_FALSE(isOnMainThread);
    Turn(1, 3);
    EXPECT_EQ(ticks, 4);

    timer.Stop();
    Turn(1, 3);
    EXPECT_EQ(ticks, 4);
    timer.Start();
    Turn(1);
    EXPECT_EQ(ticks, 5);
}

TEST_F(PeriodicTimerTest, AFailingTickIsLoggedAndTheNextOneComes) {
    PeriodicTimer timer(1s, [] { throw IoError("No luck"); });
    timer.Start();
    Turn(1, 2);
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 2u);
}

TEST(LivePeriodicTimer, TicksByItself) {
    std::counting_semaphore ticks(0); // outlives the timers' thread
    const Runtime game(ClockMode::Live);
    PeriodicTimer timer(1ms, [&ticks] { ticks.release(); });
    timer.Start();
    // Three ticks show that it repeats; the long limit matters only when a tick fails to come.
    for (int i = 0; i < 3; ++i)
        ASSERT_TRUE(ticks.try_acquire_for(60s));
}

}
