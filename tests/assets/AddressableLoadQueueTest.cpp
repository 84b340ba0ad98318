/*
 * Follows requests through a queue that starts them up to a limit, settles them in later updates
 * and lets their callers continue. Errand is a request whose outcome the test sets by hand. Note
 * waits for its task and appends the outcome to _notes, so that string shows in which order
 * callers continue. Calling Update by hand makes starting and settling separate, visible steps;
 * where a pump does it, turns take the place of these calls.
 */
#include "assets/AddressableLoadQueue.h"
#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using Requests::AAddressableRequest;
using Requests::RequestStatus;
using testing::ElementsAre;
using testing::IsEmpty;

struct FixedLimit : ILoadLimitRule {
    explicit FixedLimit(int limit)
        : Limit(limit) {}

    int MaxConcurrentOperations() const override { return Limit; }

    int Limit;
};

// A load that the test ends by hand, and that remembers whether it was released.
class Errand final : public AAddressableRequest<int> {
public:
    explicit Errand(Engine::CancellationToken token = {})
        : AAddressableRequest(std::move(token)) {}

    TaskSource<int> Outcome;
    int Releases = 0;

private:
    Task<int> Start() override {
        _handle = ContentHandle([this] { ++Releases; });
        return Outcome.Task();
    }
};

// The task is kept in the coroutine's own frame, but the string is only pointed to and has to
// outlive the wait.
Task<> Note(Task<int> task, std::string* notes) {
    try {
        *notes += std::to_string(co_await task) + ";";
    } catch (const CancelledError&) {
        *notes += "cancelled;";
    } catch (const Error& failure) {
        *notes += std::string(failure.what()) + ";";
    }
}

class AddressableLoadQueueTest : public EngineTest {
protected:
    Ref<Errand> Enqueue(const Petitioner& petitioner = 1, CancellationToken token = {}) {
        const Ref<Errand> errand = Make<Errand>(std::move(token));
        Note(_queue->Enqueue<int>(petitioner, errand), &_notes).Forget();
        return errand;
    }

    std::vector<Ref<Errand>> EnqueueMany(int count) {
        std::vector<Ref<Errand>> errands;
        for (int i = 0; i < count; ++i)
            errands.push_back(Enqueue());
        return errands;
    }

    // A request has no status until it is started and keeps one after its end, so this number
    // counts ended requests too and does not fall.
    static int Started(const std::vector<Ref<Errand>>& errands) {
        return static_cast<int>(
            std::ranges::count_if(errands, [](const auto& errand) { return errand->Status().has_value(); }));
    }

    const Ref<FixedLimit> _limit = Make<FixedLimit>(5);
    const Ref<AddressableLoadQueue> _queue = Make<AddressableLoadQueue>(_limit);
    std::string _notes;
};

TEST_F(AddressableLoadQueueTest, StartsInOrderAsFarAsTheLimitAllows) {
    EXPECT_FALSE(_queue->Update());
    const auto errands = EnqueueMany(8);
    EXPECT_TRUE(_queue->Update());
    _queue->Update();
    EXPECT_EQ(Started(errands), 5);
    EXPECT_FALSE(errands[5]->Status());

    errands[1]->Outcome.TrySetResult(11);
    errands[3]->Outcome.TrySetResult(13);
    EXPECT_EQ(_notes, "");
    // This update settles two requests and fills their two places at once: 5 + 2 = 7 started, and
    // the eighth waits.
    _queue->Update();
    EXPECT_EQ(_notes, "13;11;") << "settled from the latest to the first";
    EXPECT_EQ(Started(errands), 7);

    _limit->Limit = 2;
    errands[0]->Outcome.TrySetResult(10);
    // Five run and one of them has ended: the remaining four exceed the new limit of 2, so the
    // eighth request stays waiting.
    _queue->Update();
    EXPECT_EQ(Started(errands), 7) << "four still run";
}

TEST_F(AddressableLoadQueueTest, SettlesOnePumpAfterTheStartAtTheEarliest) {
    const Ref<Errand> errand = Enqueue();
    errand->Outcome.TrySetResult(7);
    // The result is there already, yet this update only starts the request; returning true says
    // that there is more to do.
    EXPECT_TRUE(_queue->Update());
    EXPECT_EQ(_notes, "");
    EXPECT_FALSE(_queue->Update());
    EXPECT_EQ(_notes, "7;");
}

TEST_F(AddressableLoadQueueTest, HandsFailuresToTheCaller) {
    const auto errands = EnqueueMany(2);
    _queue->Update();
    errands[0]->Outcome.TrySetFailure(IoError("No such file."));
    errands[1]->Outcome.TrySetCancelled();
    _queue->Update();
    EXPECT_EQ(_notes, "cancelled;No such file.;");
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(AddressableLoadQueueTest, ACancelledLoadIsReleasedWhetherItHasEndedOrNot) {
    const CancellationSource source;
    const Ref<Errand> running = Enqueue(1, source.Token());
    const Ref<Errand> loaded = Enqueue(1, source.Token());
    _queue->Update();
    loaded->Outcome.TrySetResult(1);
    source.Cancel();
    // This token is cancelled before the request is queued. The update still starts it, hence
    // Pending, and only the next one cancels it.
    const Ref<Errand> late = Enqueue(1, source.Token());
    _queue->Update();
    EXPECT_EQ(_notes, "cancelled;cancelled;");
    EXPECT_EQ(running->Releases, 1);
    EXPECT_EQ(loaded->Releases, 1);
    EXPECT_EQ(late->Status(), RequestStatus::Pending) << "waiting requests are not looked at";
    _queue->Update();
    EXPECT_EQ(_notes, "cancelled;cancelled;cancelled;");
    running->Outcome.TrySetResult(1);
    EXPECT_EQ(running->Status(), RequestStatus::Canceled);
}

TEST_F(AddressableLoadQueueTest, ARunningRequestGivesSeveralTasksASettledOneNone) {
    const Ref<Errand> errand = Enqueue();
    _queue->Update();
    Note(_queue->Enqueue<int>(2, errand), &_notes).Forget();
    errand->Outcome.TrySetResult(4);
    _queue->Update();
    EXPECT_EQ(_notes, "4;4;");
    try {
        (void)_queue->Enqueue<int>(1, errand);
        FAIL();
    } catch (const InvalidOperationError& failure) {
        EXPECT_STREQ(failure.what(), "Attempted to reuse a request owned by another queue");
    }
}

TEST_F(AddressableLoadQueueTest, RemoveWithdrawsWhatIsNotSettled) {
    const std::string house = "house 7";
    const Ref<Errand> settled = Enqueue(house);
    // A separate string with equal text counts as the same petitioner, so Remove(house) reaches
    // this request too.
    const Ref<Errand> running = Enqueue(std::string("house 7"));
    const Ref<Errand> other = Enqueue(7);
    _limit->Limit = 3;
    _queue->Update();
    const Ref<Errand> waiting = Enqueue(house);
    settled->Outcome.TrySetResult(1);
    // With a limit of 0 the next update settles the first request but cannot start the waiting
    // one. Remove then meets one settled, one running and one waiting request of the same
    // petitioner.
    _limit->Limit = 0;
    _queue->Update();
    _notes.clear();

    _queue->Remove(house);
    _queue->Remove(std::string("nobody"));
    EXPECT_EQ(settled->Releases, 0);
    EXPECT_EQ(running->Releases, 1);
    EXPECT_EQ(waiting->Status(), RequestStatus::Canceled);
    running->Outcome.TrySetResult(1);
    other->Outcome.TrySetResult(2);
    EXPECT_FALSE(_queue->Update());
    EXPECT_EQ(_notes, "2;") << "callers of withdrawn requests never continue";
}

class Owner : public Counted {
public:
    Task<> WaitAndRemove(Ref<AddressableLoadQueue> queue, Ref<Errand> errand) {
        co_await queue->Enqueue<int>(this, errand);
        queue->Remove(this);
        queue->Remove(std::string("others"));
    }
};

// Requests settle from the last to the first, so last notes 5 and then the owner continues in the
// middle of the update. It withdraws third and second, which the update has yet to reach, and
// first must still be settled.
TEST_F(AddressableLoadQueueTest, CallersMayWithdrawOthersWhileTheyContinue) {
    const std::string others = "others";
    const auto first = Enqueue();
    const auto second = Enqueue(others);
    const auto third = Enqueue(others);
    const auto errand = Make<Errand>();
    Make<Owner>()->WaitAndRemove(_queue, errand).Forget();
    const auto last = Enqueue();
    _queue->Update();
    for (const auto& each : {first, second, third, errand, last})
        each->Outcome.TrySetResult(each == first ? 1 : 5);
    EXPECT_FALSE(_queue->Update());
    EXPECT_EQ(_notes, "5;1;");
    EXPECT_EQ(second->Releases, 1);
}

TEST_F(AddressableLoadQueueTest, ObjectsAreComparedByIdentity) {
    const Ref<Owner> one = Make<Owner>();
    const Ref<Owner> two = Make<Owner>();
    EXPECT_EQ(Petitioner(one), Petitioner(one.Get()));
    EXPECT_FALSE(Petitioner(one) == Petitioner(two));
    EXPECT_FALSE(Petitioner(1) == Petitioner(1L));
    EXPECT_THROW(Petitioner(static_cast<Owner*>(nullptr)), ArgumentNullError);
    EXPECT_THROW(Make<AddressableLoadQueue>(nullptr), ArgumentNullError);
}

struct BrokenOnce : ILoadLimitRule {
    int MaxConcurrentOperations() const override {
        if (std::exchange(IsBroken, false))
            throw InvalidOperationError("Broken");
        return 1;
    }

    mutable bool IsBroken = true;
};

TEST_F(AddressableLoadQueueTest, ThePumpGoesOnAfterAFailureUntilItIsStopped) {
    const auto queue = Make<AddressableLoadQueue>(Make<BrokenOnce>());
    const auto pump = Make<AssetQueuePump>(queue);
    const Ref<Errand> errand = Make<Errand>();
    const Task<int> task = queue->Enqueue<int>(1, errand);
    errand->Outcome.TrySetResult(3);
    pump->Start();
    Turn();
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(testing::HasSubstr("Broken")));
    // The update that failed started nothing. One turn now starts the request and the other
    // settles it.
    Turn(0, 2);
    EXPECT_EQ(task.Get(), 3);

    pump->Stop();
    const Ref<Errand> later = Make<Errand>();
    queue->Enqueue<int>(1, later).Forget();
    Turn();
    EXPECT_FALSE(later->Status());
}

TEST_F(AddressableLoadQueueTest, TheLimitFollowsTheFrameRateAndRoundsHalvesToEven) {
    const auto rule = Make<Rules::SmoothFramerateScalingRule>(10, 30, 5, 20);
    EXPECT_EQ(rule->MaxConcurrentOperations(), 20) << "no frame yet";
    // Between 10 and 30 frames per second the limit rises evenly from 5 to 20, and outside it is
    // held at those ends. For 12 it is 5 + 15 * 2 / 20 = 6.5, rounded to 6; 20 gives 12.5 and so
    // 12; 28 gives 18.5 and so 18. Rounding halves up would give 7, 13 and 19.
    const std::map<int, int> limits = {
        {4, 5}, {10, 5}, {12, 6}, {15, 9}, {20, 12}, {25, 16}, {28, 18}, {30, 20}, {60, 20}};
    for (const auto [framerate, limit] : limits) {
        Turn(1.0 / framerate, 200);
        EXPECT_EQ(rule->MaxConcurrentOperations(), limit) << framerate;
    }
    // Equal frame rates leave no span to divide by, and the lower limit is expected.
    EXPECT_EQ(Make<Rules::SmoothFramerateScalingRule>(30, 30, 5, 20)->MaxConcurrentOperations(), 5);
}

}
