/*
 * Checks that startup steps run in the order of their dependencies and are released afterwards. A
 * step names the tokens it requires and the one it provides; the runner starts it once the
 * required tokens are there. Run makes its first pass over the schedule at once and further ones
 * as Turn lets frames pass. TestStep writes its starts and releases into the fixture's Happened
 * list, whose order the tests compare. Through Ending and Released, a test finishes a step or its
 * release at a chosen moment.
 */
#include "foundation/startup/ConcurrentRunSchedule.h"
#include "foundation/startup/IncompleteDependencyGraphException.h"
#include "foundation/startup/SerializedSchedule.h"
#include "foundation/startup/SingleThreadConcurrentRunner.h"

#include "support/EngineTest.h"

#include <set>

using namespace Quenlow::DependencyScheduler;
using namespace Quenlow::DependencyScheduler::Data;
using namespace Engine;
using Schedule::ConcurrentRunSchedule;
using testing::ElementsAre;
using testing::IsEmpty;

namespace Town {

// Tokens are made from types alone: the empty Town structs are never created, and only their names
// show up in messages.
struct Road {};

struct House {};

struct Shop {};

}

const DependencyToken RoadToken = Dependency<Town::Road>::Token();
const DependencyToken HouseToken = Dependency<Town::House>::Token();
const DependencyToken ShopToken = Dependency<Town::Shop>::Token();

using Events = std::vector<std::string>;

// A step that records its calls, and ends at once or when the test completes it.
class TestStep final : public AStep, public IAsyncDisposable {
public:
    TestStep(
        std::string name, Events& events, std::vector<DependencyToken> required, DependencyToken provides)
        : _name(std::move(name))
        , _events(events)
        , _requires(std::move(required))
        , _provides(provides) {}

    std::vector<DependencyToken> Requires() const override { return _requires; }

    DependencyToken Provides() const override { return _provides; }

    // Records the call before running the hook, so a release that throws is still in the list. The
    // task stays open until the test completes Released.
    Task<> DisposeAsync() override {
        _events.push_back("release " + _name);
        if (Releasing)
            Releasing();
        return Released.Task();
    }

    TaskSource<> Ending;
    TaskSource<> Released;
    bool EndsAtOnce = true;
    bool HandsBackNothing = false;
    std::function<void()> Releasing;

protected:
    // Records the start before waiting, so a step that never ends is listed too. With EndsAtOnce
    // off, the wait ends when Ending is completed or the run is cancelled.
    Task<RunResult> Run(CancellationToken cancellationToken) override {
        _events.push_back(_name);
        if (!EndsAtOnce)
            co_await AttachToken(Ending.Task(), cancellationToken);
        if (HandsBackNothing)
            co_return RunResult{_provides, nullptr};
        co_return RunResult{_provides, Ref(this)};
    }

private:
    std::string _name;
    // Refers to the caller's list, which must outlive the step.
    Events& _events;
    std::vector<DependencyToken> _requires;
    DependencyToken _provides;
};

class StartupTest : public EngineTest {
protected:
    // Hands back the step so that a test can change its switches before the run starts it.
    Ref<TestStep> Add(std::string name, std::vector<DependencyToken> required, DependencyToken provides) {
        const Ref<TestStep> step = Make<TestStep>(std::move(name), Happened, std::move(required), provides);
        Steps->Add(step);
        return step;
    }

    Task<> Run(CancellationToken token = {}) { return Runner->Run(Steps, std::move(token)); }

    // Declared before Steps, and so destroyed after it, because the scheduled steps refer to this
    // list.
    Events Happened;
    Ref<ConcurrentRunSchedule> Steps = Make<ConcurrentRunSchedule>();
    Ref<SingleThreadConcurrentRunner> Runner = Make<SingleThreadConcurrentRunner>();
};

TEST_F(StartupTest, AnEmptyScheduleEndsAtOnce) {
    EXPECT_TRUE(Run().HasSucceeded());
}

TEST_F(StartupTest, ProvidersListedLastFreeTheirDependantsInTheSamePass) {
    // A pass goes from the last step to the first. Road provides the token that house needs next,
    // and house's token then frees shop, all within the call to Run.
    Add("shop", {HouseToken}, ShopToken);
    Add("house", {RoadToken}, HouseToken);
    Add("road", {}, RoadToken);
    const Task<> run = Run();
    EXPECT_THAT(Happened, ElementsAre("road", "house", "shop"));
    EXPECT_FALSE(run.IsCompleted());
    Turn();
    EXPECT_TRUE(run.HasSucceeded());
}

TEST_F(StartupTest, ProvidersListedFirstCostAFrameForEachLevel) {
    // The same backward pass now meets shop and house before road, so each frame frees just one
    // more step.
    Add("road", {}, RoadToken);
    Add("house", {RoadToken}, HouseToken);
    Add("shop", {HouseToken}, ShopToken);
    const Task<> run = Run();
    EXPECT_THAT(Happened, ElementsAre("road"));
    Turn();
    EXPECT_THAT(Happened, ElementsAre("road", "house"));
    Turn();
    EXPECT_THAT(Happened, ElementsAre("road", "house", "shop"));
    EXPECT_FALSE(run.IsCompleted());
    Turn();
    EXPECT_TRUE(run.HasSucceeded());
}

TEST_F(StartupTest, TheRunEndsOnlyAfterANewTokenAndDoesNotWaitForSteps) {
    const auto road = Add("road", {}, RoadToken);
    const auto house = Add("house", {}, HouseToken);
    road->EndsAtOnce = house->EndsAtOnce = false;
    const Task<> run = Run();
    Turn(0, 3);
    EXPECT_FALSE(run.IsCompleted());
    house->Ending.TrySetResult();
    Turn();
    EXPECT_TRUE(run.HasSucceeded());
    road->Ending.TrySetResult();
    // Releases follow the order in which the steps finished, and include road, which ended after
    // the run did.
    Steps->DisposeCompletedSteps().Forget();
    EXPECT_THAT(Happened, ElementsAre("house", "road", "release house", "release road"));
}

TEST_F(StartupTest, WithoutANewTokenTheRunWaitsUntilCancelled) {
    // A null token is nothing new to the runner, so this step finishes without ending the run.
    Add("alone", {}, nullptr);
    const CancellationSource source;
    const Task<> run = Run(source.Token());
    EXPECT_THAT(Happened, ElementsAre("alone"));
    Turn(0, 3);
    EXPECT_FALSE(run.IsCompleted());
    source.Cancel();
    Turn();
    EXPECT_TRUE(run.IsCancelled());
}

TEST_F(StartupTest, AnIncompleteScheduleStartsNothingAndNamesTheMissingDependencies) {
    Add("shop", {HouseToken, RoadToken}, ShopToken);
    Add("house", {RoadToken}, HouseToken);
    // House is required as well, but it has a provider in the schedule, so only road is missing.
    EXPECT_THAT(Steps->Missing(), ElementsAre(RoadToken));
    const Task<> run = Run();
    EXPECT_THAT(Happened, IsEmpty());
    // The missing token is named once, followed by the type of each step that needs it, here two
    // TestSteps. The error sits in the returned task and is not thrown by Run.
    EXPECT_EQ(MessageOf(run.Failure()), "Attempted to run schedule with incomplete dependencies:\n"
                                        "Dependency(Town.Road) required by TestStep, TestStep\n");

    Add("road", {}, RoadToken);
    EXPECT_THAT(Steps->Missing(), IsEmpty());
}

TEST_F(StartupTest, AFailedOrCancelledStepIsLoggedAndItsDependantsNeverStart) {
    const auto road = Add("road", {}, RoadToken);
    const auto house = Add("house", {}, HouseToken);
    Add("shop", {RoadToken}, ShopToken);
    road->EndsAtOnce = house->EndsAtOnce = false;
    const CancellationSource source;
    const Task<> run = Run(source.Token());
    // The failure goes to the log and not into the run, which keeps waiting. Shop never gets
    // road's token.
    road->Ending.TrySetFailure(FormatError("Potholes"));
    const std::string failed =
        "Quenlow.DependencyScheduler.Data.StepFailedException: Failed executing TestStep <- Engine.";
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(failed + "FormatError: Potholes"));
    Turn(0, 2);
    EXPECT_FALSE(run.IsCompleted());

    // Cancelling ends house's wait through AttachToken. This is logged as a failed step too,
    // before the next frame.
    source.Cancel();
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(failed + "FormatError: Potholes",
                                                 failed + "CancelledError: The operation was canceled."));
    Turn();
    EXPECT_THAT(Happened, ElementsAre("house", "road"));
}

TEST_F(StartupTest, ReleasesAreAllStartedBeforeAnyIsAwaited) {
    const auto road = Add("road", {}, RoadToken);
    const auto house = Add("house", {}, HouseToken);
    // A step that hands back a null object is logged as an error and is absent from the releases
    // below.
    Add("secret", {}, ShopToken)->HandsBackNothing = true;
    const Task<> run = Run();
    EXPECT_THAT(
        Logged(LogLevel::Error), ElementsAre("There is a step without a dispose method. This step provides: "
                                             "Quenlow.DependencyScheduler.Data.Dependency<Town.Shop>"));
    Happened.clear();

    const Task<> released = Runner->DisposeExecutedTasks(Steps);
    EXPECT_THAT(Happened, ElementsAre("release house", "release road"));
    house->Released.TrySetResult();
    EXPECT_FALSE(released.IsCompleted());
    road->Released.TrySetResult();
    EXPECT_TRUE(released.HasSucceeded());

    // House now throws from DisposeAsync itself and not through its task. Road is released all the
    // same, and the failure shows in the returned task.
    house->Releasing = [] { throw InvalidOperationError("Stuck"); };
    EXPECT_TRUE(Runner->DisposeExecutedTasks(Steps).Failure());
    EXPECT_THAT(Happened, ElementsAre("release house", "release road", "release house", "release road"));
}

TEST_F(StartupTest, AStepThatFinishesWhileOthersAreReleasedIsReleasedToo) {
    const auto house = Add("house", {}, HouseToken);
    // Road's hook finishes house while the releases are under way, and the same call then picks
    // house up.
    Add("road", {}, RoadToken)->Releasing = [&] { house->Ending.TrySetResult(); };
    house->EndsAtOnce = false;
    Run().Forget();
    Happened.clear();
    Steps->DisposeCompletedSteps().Forget();
    EXPECT_THAT(Happened, ElementsAre("release road", "release house"));
}

TEST_F(StartupTest, AStepThatFinishesAfterTheOthersWereReleasedIsReleasedAtOnce) {
    const auto house = Add("house", {}, HouseToken);
    Add("road", {}, RoadToken);
    house->EndsAtOnce = false;
    Run().Forget();
    Happened.clear();
    Steps->DisposeCompletedSteps().Forget();
    EXPECT_THAT(Happened, ElementsAre("release road"));
    // DisposeCompletedSteps is not called again: after the first call, a late step is released as
    // soon as it ends.
    house->Ending.TrySetResult();
    EXPECT_THAT(Happened, ElementsAre("release road", "release house"));
}

TEST_F(StartupTest, TheAuthoredListIsAddedInOrderWithoutGapsOrRepetitions) {
    const Ref<TestStep> first = Make<TestStep>("first", Happened, std::vector<DependencyToken>(), RoadToken);
    const Ref<TestStep> second =
        Make<TestStep>("second", Happened, std::vector<DependencyToken>(), HouseToken);
    SerializedSchedule authored;
    authored._steps = {first, nullptr, second, first};
    authored.Populate(*Steps);
    EXPECT_THAT(Steps->ScheduledSteps(), ElementsAre(Ref<AStep>(first), Ref<AStep>(second)));
}
