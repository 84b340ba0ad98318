/*
 * Checks the helpers that call the subscribers of an event, and an event whose asynchronous
 * handlers run in order of priority. The helpers start all subscribers at once and gather their
 * results or tasks. The priority event instead waits for each handler before it calls the next.
 * The tests hold handlers back with task sources, so they decide when a handler ends and can look
 * at the state in between.
 */
#include "foundation/callbacks/ActionExtensions.h"
#include "foundation/callbacks/PriorityAsyncEvent.h"

#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Utils;
using namespace Quenlow::Zimbary::Gameplay::Utils::Extensions;
using testing::ElementsAre;
using testing::IsEmpty;
using Vostra::VXCore::Utils::Extensions::Fire;

class ActionExtensionsTest : public EngineTest {};

TEST_F(ActionExtensionsTest, FiringWithoutSubscribersDoesNothing) {
    Fire(Callback<void(int)>(), 1);
    // Without subscribers the result is the default of its type, and a task is one that has
    // already succeeded, so callers can await it without a check.
    EXPECT_EQ(Fire(Callback<int()>()), 0);
    EXPECT_TRUE(Fire(Event<Task<>()>()).HasSucceeded());
    EXPECT_EQ(Fire(Event<Task<std::string>(int)>(), 1).Get(), "");
}

TEST_F(ActionExtensionsTest, FiringReturnsTheLastSubscribersResult) {
    Event<int(int)> event;
    event.Subscribe([](int value) { return value + 1; });
    event.Subscribe([](int value) { return value * 10; });
    // The first subscriber gives 4, which is dropped. The second gets the original 3, not the 4,
    // and gives 30.
    EXPECT_EQ(Fire(event, 3), 30);
    EXPECT_EQ(Fire(Callback<int(int)>([](int value) { return value; }), 4), 4);
}

TEST_F(ActionExtensionsTest, SubscribersAreCalledOnlyWhenTheResultsAreReadAndEachTimeAnew) {
    int calls = 0;
    Event<int(int)> event;
    event.Subscribe([&](int value) { return value + ++calls; });
    event.Subscribe([&](int value) { return value * ++calls; });
    // This only describes the walk. Each use of it calls the subscribers again, and their shared
    // counter goes on: 10 + 1 and 10 * 2, then 10 + 3 and 10 * 4.
    const auto walk = InvokeAll(event, [](auto& subscriber) { return subscriber(10); });
    EXPECT_EQ(calls, 0);
    std::vector<int> answers;
    const auto gather = [&](int answer) { answers.push_back(answer); };
    walk(gather);
    walk(gather);
    EXPECT_THAT(answers, ElementsAre(11, 20, 13, 40));
}

TEST_F(ActionExtensionsTest, AllAreStartedBeforeAnyIsAwaited) {
    const std::vector<TaskSource<>> sources(2);
    std::vector<int> started;
    Event<Task<>(int)> event;
    for (int i = 0; i < 2; ++i) {
        // The index is captured by value because the loop variable is gone when the subscriber
        // runs.
        event.Subscribe([&, i](int) {
            started.push_back(i);
            return sources[static_cast<std::size_t>(i)].Task();
        });
    }
    const auto invoker = [](auto& subscriber) { return subscriber(0); };
    const Task<> all = InvokeAsync(event, invoker);
    EXPECT_THAT(started, ElementsAre(0, 1));
    sources[0].TrySetResult();
    // One of two tasks has ended, so the whole is still open. The failure of the second then
    // becomes the failure of the whole.
    EXPECT_FALSE(all.IsCompleted());
    sources[1].TrySetFailure(FormatError("Bad"));
    EXPECT_EQ(MessageOf(all.Failure()), "Bad");
    EXPECT_TRUE(InvokeAsync(Event<Task<>(int)>(), invoker).HasSucceeded());
}

class PriorityAsyncEventTest : public EngineTest {
protected:
    // A handler that records its name, and ends when the test completes the source.
    Callback<Task<>(int)> Waiting(std::string name, const TaskSource<>& end) {
        // The copied source shares its state with that of the test, so completing the one in the
        // test ends the task returned here.
        return [this, name, end](int value) {
            Order.push_back(name + std::to_string(value));
            return end.Task();
        };
    }

    Callback<Task<>(int)> Quick(std::string name) {
        // The source is completed beforehand, so a run goes on to the next handler without a
        // pause.
        const TaskSource<> ended;
        ended.TrySetResult();
        return Waiting(std::move(name), ended);
    }

    std::vector<std::string> Order;
    PriorityAsyncEvent<int> Changed;
};

TEST_F(PriorityAsyncEventTest, HandlersRunOneAfterAnotherByPriority) {
    const TaskSource<> end;
    const auto removed = Quick("c");
    Changed.Add(10, removed);
    Changed.Add(0, Waiting("a", end));
    Changed.Add(1, Quick("b"));
    const Task<> run = Changed.Invoke(5);
    EXPECT_THAT(Order, ElementsAre("a5"));
    // A run keeps to the handlers that were there when it began: "c" is still called although it
    // is removed here, and "late" is not.
    Changed.Remove(removed);
    Changed.Add(1, Quick("late"));
    // The remaining handlers run within this call, so no turn of the engine is needed before the
    // check.
    end.TrySetResult();
    EXPECT_THAT(Order, ElementsAre("a5", "b5", "c5"));
    EXPECT_TRUE(run.HasSucceeded());
}

TEST_F(PriorityAsyncEventTest, HandlersOfEqualPriorityAllRunAndEachOnlyOnce) {
    const auto first = Quick("a");
    const auto second = Quick("b");
    Changed.Add(1, first);
    Changed.Add(1, second);
    // Adding a handler again moves it to the new priority instead of doubling it, so "a" now
    // follows "b".
    Changed.Add(2, first);
    Changed.Invoke(1).Forget();
    EXPECT_THAT(Order, ElementsAre("b1", "a1"));
    Changed.Remove(second);
    // Removing a handler that is no longer there has no effect.
    Changed.Remove(second);
    Changed.Invoke(2).Forget();
    EXPECT_THAT(Order, ElementsAre("b1", "a1", "a2"));
}

TEST_F(PriorityAsyncEventTest, AFailureIsLoggedAndTheNextHandlerFollows) {
    // This one throws before there is a task, while the next fails through its task. Both failures
    // are logged, and the run itself succeeds.
    Changed.Add(0, [](int) -> Task<> { throw FormatError("At once"); });
    const TaskSource<> end;
    Changed.Add(1, Waiting("a", end));
    Changed.Add(2, Quick("b"));
    const Task<> run = Changed.Invoke(1);
    end.TrySetFailure(FormatError("Later"));
    EXPECT_THAT(Order, ElementsAre("a1", "b1"));
    EXPECT_TRUE(run.HasSucceeded());
    EXPECT_THAT(
        Logged(LogLevel::Exception), ElementsAre("Engine.FormatError: At once", "Engine.FormatError: Later"));
}

TEST_F(PriorityAsyncEventTest, AHandlerIsDroppedWithItsObject) {
    class Listener : public Counted {
    public:
        Task<> OnChanged(int value) {
            Seen += value;
            return CompletedTask();
        }

        int Seen = 0;
    };

    Ref<Listener> listener = Make<Listener>();
    Changed.Add(0, {listener.Get(), &Listener::OnChanged});
    Changed.Invoke(2).Forget();
    EXPECT_EQ(listener->Seen, 2);
    // A callback made anew from the same object and method equals the one that was added, so it
    // need not be kept for the removal.
    Changed.Remove({listener.Get(), &Listener::OnChanged});
    Changed.Invoke(3).Forget();
    EXPECT_EQ(listener->Seen, 2);
    Changed.Add(0, {listener.Get(), &Listener::OnChanged});
    // The handle does not keep the listener alive. That it becomes empty although the handler is
    // still added shows that the event does not own the listener either.
    const Handle<Listener> observed(*listener);
    listener = nullptr;
    EXPECT_FALSE(observed);
    EXPECT_TRUE(Changed.Invoke(4).HasSucceeded());
}
