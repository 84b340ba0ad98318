/*
 * Checks that work handed to the main thread waits in a queue until Turn() runs it, and how
 * cancellation and failures reach the caller.
 */
#include "foundation/threading/MainThreadRunner.h"

#include "support/EngineTest.h"

#include <thread>

using namespace Engine;
using testing::ElementsAre;
using testing::IsEmpty;

class MainThreadRunnerTest : public EngineTest {};

TEST_F(MainThreadRunnerTest, WorkRunsInOrderOnTheMainThreadAndNeverInsideTheCall) {
    std::vector<int> order;
    // Joining before the next call fixes the order: 0, 1 and 2 are queued before 3. The index is
    // captured by value because the loop is over when the work runs.
    std::thread([&] {
        for (int i = 0; i < 3; ++i) {
            MainThreadRunner::Run([&order, i] {
                EXPECT_TRUE(IsMainThread());
                order.push_back(i);
            });
        }
    }).join();
    const Task<> last = MainThreadRunner::RunTask([&] { order.push_back(3); });
    EXPECT_THAT(order, IsEmpty());
    Turn();
    EXPECT_THAT(order, ElementsAre(0, 1, 2, 3));
    EXPECT_TRUE(last.HasSucceeded());
}

TEST_F(MainThreadRunnerTest, CancelledWorkIsNotRunAndSilent) {
    const CancellationSource source;
    bool hasRun = false;
    MainThreadRunner::Run([&] { hasRun = true; }, source.Token());
    const Task<> run = MainThreadRunner::RunTask([&] { hasRun = true; }, source.Token());
    // Both pieces of work are already queued here, so the token must still count when their turn
    // comes.
    source.Cancel();
    Turn();
    EXPECT_FALSE(hasRun);
    EXPECT_TRUE(run.IsCancelled());
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(MainThreadRunnerTest, AFailureIsLoggedOrCarriedByTheTask) {
    const auto fail = [] { throw FormatError("Bad"); };
    MainThreadRunner::Run(fail);
    MainThreadRunner::RunTask(fail).Forget();
    const Task<> run = MainThreadRunner::RunTask(fail);
    Turn();
    // Three calls fail but one entry is expected; the kept task hands over its failure through
    // Failure().
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre("Engine.FormatError: Bad"));
    EXPECT_EQ(MessageOf(run.Failure()), "Bad");
}
