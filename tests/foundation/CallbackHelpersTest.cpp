/*
 * Checks four helpers around callbacks: a gate that lets calls through while a condition holds, a
 * disposable that runs a function, a group of disposables and a callback that cancels its previous
 * run. The handlers write what happens into a text or list, so the tests can compare the order of
 * calls as well as their number.
 */
#include "foundation/callbacks/ActionSemaphore.h"
#include "foundation/callbacks/CancellableCallbackHelper.h"
#include "foundation/callbacks/CompositeDisposable.h"
#include "foundation/callbacks/LambdaDisposable.h"

#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Utils;
using testing::ElementsAre;
using testing::IsEmpty;

class SemaphoreTest : public EngineTest, public ISemaphoreReceiver {
protected:
    // The gate gets its event from the fixture through this method, so a subscription to the gate
    // ends up in Selected.
    EventPort<void(const bool&)>& ActionHolder() override { return Selected; }

    Callback<void(const bool&)> Recording(std::string name) {
        return [this, name](const bool& value) { Calls.push_back(name + (value ? "+" : "-")); };
    }

    bool IsOpen = true;
    int Questions = 0;
    std::vector<std::string> Calls;
    Event<void(const bool&)> Selected;
    // The gate comes after the members that it uses. They are therefore constructed before it and
    // destroyed after it.
    BoolActionSemaphore Gate{[this] {
                                 ++Questions;
                                 return IsOpen;
                             },
        *this};
};

TEST_F(SemaphoreTest, CallsPassOnlyWhileTheConditionHolds) {
    Gate.Subscribe(Recording("a"));
    Selected.Subscribe(Recording("direct"));
    Gate.Subscribe(Recording("b"));
    Selected.Raise(true);
    // The subscribers of the gate take their own places in the event, so a direct one can be
    // called between them.
    EXPECT_THAT(Calls, ElementsAre("a+", "direct+", "b+"));
    IsOpen = false;
    Selected.Raise(false);
    EXPECT_THAT(Calls, ElementsAre("a+", "direct+", "b+", "direct-"));
    // The condition is asked anew for each gated subscriber: two of them in two calls make 4. The
    // direct one does not ask.
    EXPECT_EQ(Questions, 4);
}

TEST_F(SemaphoreTest, ASubscriberThatWasAddedTwiceIsRemovedCompletely) {
    const auto handler = Recording("a");
    // Removing a handler that was not added does nothing.
    Gate.Unsubscribe(handler);
    Gate.Subscribe(handler);
    Gate.Subscribe(handler);
    Selected.Raise(true);
    EXPECT_THAT(Calls, ElementsAre("a+"));
    Gate.Unsubscribe(handler);
    // The handler was added twice but called once, and a single removal leaves nothing behind in
    // the event.
    EXPECT_TRUE(Selected.IsEmpty());
}

class DisposableTest : public EngineTest {
protected:
    Ref<IDisposable> Recording(char name) {
        return Make<LambdaDisposable>([this, name] { Disposed += name; });
    }

    std::string Disposed;
};

TEST_F(DisposableTest, AGroupIsReleasedInOrderAndOnce) {
    CompositeDisposable group;
    const auto a = Recording('a');
    const auto b = Recording('b');
    // "a" is added twice and stays so. Without "b" the group releases a, a and c, and the second
    // Dispose finds it empty.
    for (const auto& item : {a, b, a, Recording('c')})
        group.Add(item);
    EXPECT_TRUE(group.Remove(b));
    EXPECT_FALSE(group.Remove(b));
    EXPECT_TRUE(group.Contains(a));
    group.Dispose();
    group.Dispose();
    EXPECT_EQ(Disposed, "aac");
    EXPECT_EQ(group.Count(), 0);
}

TEST_F(DisposableTest, AFailureLeavesTheGroupAsItIs) {
    CompositeDisposable group;
    group.Add(Recording('a'));
    group.Add(Make<LambdaDisposable>([] { throw FormatError("Stuck"); }));
    group.Add(Recording('b'));
    EXPECT_THROW(group.Dispose(), FormatError);
    // Releasing stops at the failure, so "b" is not reached. The count stays 3, which includes
    // "a", although that has been released.
    EXPECT_EQ(Disposed, "a");
    EXPECT_EQ(group.Count(), 3);
}

class CancellableCallbackTest : public EngineTest {};

TEST_F(CancellableCallbackTest, EachCallCancelsTheOneBefore) {
    // The list is declared before the helper, whose function refers to it, and so outlives it.
    std::vector<std::pair<CancellationToken, int>> runs;
    using Helper = CancellableCallbackHelper<int>;
    const Ref<Helper> helper = Make<Helper>([&](CancellationToken token, int value) {
        // The token of the previous run must be cancelled before the new run starts, not after it.
        EXPECT_TRUE(runs.empty() || runs.back().first.IsCancelled());
        runs.emplace_back(token, value);
        return CompletedTask();
    });
    Event<void(int)> changed;
    changed.Subscribe(helper.Get(), &Helper::Invoke);
    changed.Raise(1);
    changed.Raise(2);
    ASSERT_EQ(runs.size(), 2u);
    EXPECT_EQ(runs[1].second, 2);
    helper->Dispose();
    // Disposing the helper does not cancel the latest run.
    EXPECT_FALSE(runs[1].first.IsCancelled());
}
