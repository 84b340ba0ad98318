/*
 * Tests tasks written as coroutines together with what they can wait for: signals, frames, delays,
 * tokens, locks, routines and worker threads. Small coroutines write into the notes of the
 * fixture, and the order of the notes shows when each part ran. A signal completed on the main
 * thread resumes its waiters before the call returns, while results from other threads and timed
 * waits need Turn to go on. The later tests are about lifetimes: a Witness adds a note when the
 * frame or object around it is destroyed, which shows who kept it and when it was let go.
 */
#include "engine/tasks/AsyncLock.h"
#include "engine/tasks/Routine.h"
#include "engine/tasks/Waits.h"
#include "support/EngineTest.h"

using namespace Engine;
using testing::ElementsAre;

namespace {

using Notes = std::vector<std::string>;

Task<int> Add(Task<int> a, int b) {
    // The await binds more tightly than the plus, so b is added to the result of the task.
    co_return co_await a + b;
}

Task<> NoteAfter(Task<> task, Notes* notes, std::string note) {
    co_await task;
    notes->push_back(note);
}

Task<> Throw(std::string message) {
    throw InvalidOperationError(message);
    // Not reached, but it makes the function a coroutine. Without it the exception would leave the
    // call itself instead of being stored in the task.
    co_return;
}

// Adds a note when it is destroyed.
struct Witness {
    Notes* Seen;
    std::string Name;

    ~Witness() {
        if (Seen)
            Seen->push_back(Name);
    }

    Witness(Notes* seen, std::string name)
        : Seen(seen)
        , Name(std::move(name)) {}

    // A copy would add the same note a second time. Deleting the copy constructor also leaves the
    // type without a move constructor.
    Witness(const Witness&) = delete;
};

}

class TaskTest : public EngineTest {
protected:
    Notes _notes;
};

TEST_F(TaskTest, RunsAtOnceUpToItsFirstWaitAndResumesWaitersInOrder) {
    const TaskSource<int> source;
    const Task<int> sum = Add(source.Task(), 2);
    EXPECT_FALSE(sum.IsCompleted());
    const Task<int> total = Add(sum, 3);
    // Both waiting coroutines finish inside this call: 1 + 2 = 3 completes sum, and 3 + 3 = 6
    // completes total. The second attempt with 9 is refused and changes nothing.
    EXPECT_TRUE(source.TrySetResult(1));
    EXPECT_FALSE(source.TrySetResult(9));
    EXPECT_EQ(sum.Get(), 3);
    EXPECT_EQ(total.Get(), 6);

    const TaskSource<> signal;
    for (const char* name : {"a", "b", "c"})
        NoteAfter(signal.Task(), &_notes, name).Forget();
    signal.TrySetResult();
    EXPECT_THAT(_notes, ElementsAre("a", "b", "c"));
}

TEST_F(TaskTest, AFailureReachesItsWaiterAndIsLoggedOnlyWithoutOne) {
    EXPECT_THROW(Await(Throw("seen")), InvalidOperationError);
    Throw("unseen").Forget();
    Throw("silent").ForgetSilently();
    const TaskSource<> cancelled;
    // The cancellation passes through the co_await, so this task ends as cancelled before it can
    // add its note. Unlike the failure given to Forget, it leaves nothing in the log.
    const Task<> waiting = NoteAfter(cancelled.Task(), &_notes, "never");
    cancelled.TrySetCancelled();
    EXPECT_TRUE(waiting.IsCancelled());
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre("Engine.InvalidOperationError: unseen"));
    EXPECT_TRUE(_notes.empty());
}

TEST_F(TaskTest, ResultsFromOtherThreadsArriveThroughTheQueueInOrder) {
    const TaskSource<> first;
    const TaskSource<> second;
    NoteAfter(first.Task(), &_notes, "first").Forget();
    NoteAfter(second.Task(), &_notes, "second").Forget();
    // All three steps are over once the thread is joined, yet nothing has run on the main thread.
    // Turn then runs them in the order in which they were posted or completed, so second comes
    // before first although its coroutine began to wait later.
    std::thread([&] {
        PostToMainThread([this] { _notes.push_back("posted"); });
        second.TrySetResult();
        first.TrySetResult();
    }).join();
    EXPECT_TRUE(_notes.empty());
    Turn();
    EXPECT_THAT(_notes, ElementsAre("posted", "second", "first"));
    EXPECT_EQ(Await(RunOnWorker([] { return 7; })), 7);
    EXPECT_THROW(Await(RunOnWorker([] { throw FormatError("bad"); })), FormatError);
}

TEST_F(TaskTest, PostedWorkNeverRunsInlineNorInTheSnapshotThatPostedIt) {
    PostToMainThread([this] {
        _notes.push_back("outer");
        // Posted while the queue is being worked off, so it is left for the next Turn. Work that
        // keeps posting itself therefore cannot hold up a frame.
        PostToMainThread([this] { _notes.push_back("inner"); });
    });
    EXPECT_TRUE(_notes.empty());
    Turn();
    EXPECT_THAT(_notes, ElementsAre("outer"));
    Turn();
    EXPECT_THAT(_notes, ElementsAre("outer", "inner"));
}

namespace {

Task<> Wait(Notes* notes) {
    co_await NextUpdate();
    notes->push_back("update " + std::to_string(Clock::FrameNumber()));
    co_await NextFrame();
    notes->push_back("frame " + std::to_string(Clock::FrameNumber()));
    co_await Delay(1);
    notes->push_back("delay " + std::to_string(Clock::FrameNumber()));
    co_await RealDelay(1);
    notes->push_back("real " + std::to_string(Clock::FrameNumber()));
    // The condition holds from the start, yet the wait still ends one frame later, in frame 6
    // after the note of frame 5.
    co_await WaitUntil([] { return true; });
    notes->push_back("until " + std::to_string(Clock::FrameNumber()));
}

}

TEST_F(TaskTest, WaitsEndInTheFramesTheyPromise) {
    const Task<> task = Wait(&_notes);
    Turn();
    EXPECT_THAT(_notes, ElementsAre("update 1"));
    Turn();
    Clock::SetTimeScale(0.5f);
    // At half speed each of these frames adds 0.5 to the scaled time. The delay of 1 that began in
    // frame 2 therefore needs frames 3 and 4, while the real delay ignores the scale and is over
    // after frame 5 alone.
    Turn(1);
    Turn(1);
    Turn(1);
    Turn();
    EXPECT_THAT(_notes, ElementsAre("update 1", "frame 2", "delay 4", "real 5", "until 6"));
    EXPECT_TRUE(task.HasSucceeded());
}

TEST_F(TaskTest, ACancelledTokenEndsWaitsAndAttachedTasksButNotTheirWork) {
    const CancellationSource outer;
    // Linked to the outer token, so cancelling outer also cancels everything that was given the
    // token of this source.
    const CancellationSource linked({outer.Token()});
    const Task<> delay = DelayTask(100, linked.Token());
    const TaskSource<int> work;
    const Task<int> attached = AttachToken(work.Task(), linked.Token());
    int calls = 0;
    const CancellationRegistration registered = linked.Token().Register([&] { ++calls; });
    {
        // Ends with its scope, which removes the callback again. Were it still there, calls would
        // be 11 after the cancellation.
        const CancellationRegistration given_up = linked.Token().Register([&] { calls += 10; });
    }
    outer.Cancel();
    // A second cancellation does not run the callbacks again.
    outer.Cancel();
    EXPECT_EQ(calls, 1);
    // The token is already cancelled, so the callback runs during the registration and calls goes
    // from 1 to 2.
    const CancellationRegistration late = linked.Token().Register([&] { ++calls; });
    EXPECT_EQ(calls, 2);
    // The attached task is a separate one that ends with the token. The task it was made from goes
    // on undisturbed.
    EXPECT_TRUE(attached.IsCancelled());
    EXPECT_FALSE(work.Task().IsCompleted());
    Turn();
    EXPECT_TRUE(delay.IsCancelled());
}

TEST_F(TaskTest, AnAttachedTokenKeepsNothingAndSwallowsNoFailure) {
    const CancellationSource source;
    {
        const TaskSource<> late;
        const Task<> waiting = AttachToken(late.Task(), source.Token());
        AttachToken(DelayTask(100), source.Token()).Forget(); // the leak checker sees it if it stays
        // Registered between two attached tasks. Its exception is logged and must not keep the
        // cancellation from reaching the one registered after it.
        const CancellationRegistration broken =
            source.Token().Register([] { throw FormatError("callback"); });
        const Task<> other = AttachToken(DelayTask(100), source.Token());
        source.Cancel();
        EXPECT_TRUE(waiting.IsCancelled());
        EXPECT_TRUE(other.IsCancelled());
        // The attached task was cancelled before this failure, so nobody receives it any more and
        // it goes to the log instead.
        late.TrySetFailure(FormatError("late"));
    }
    // The source is a temporary and goes at the end of this statement, which leaves a token
    // without its source.
    AttachToken(DelayTask(100), CancellationSource().Token()).Forget();
    EXPECT_THAT(
        Logged(LogLevel::Exception), ElementsAre("Engine.FormatError: callback", "Engine.FormatError: late"));
}

TEST_F(TaskTest, AllOfWaitsForEveryTask) {
    const TaskSource<int> a, b;
    const Task<std::vector<int>> all = AllOf(std::vector{a.Task(), b.Task()});
    b.TrySetResult(2);
    EXPECT_FALSE(all.IsCompleted());
    a.TrySetResult(1);
    // The results follow the order of the given tasks and not of their completion: b finished
    // first but its 2 stands second.
    EXPECT_THAT(all.Get(), ElementsAre(1, 2));
    const TaskSource<> never;
    // One failure is enough to end the wait, even though the other task is not completed.
    EXPECT_THROW(Await(AllOf({never.Task(), Throw("early")})), InvalidOperationError);
}

TEST_F(TaskTest, TheAsyncLockLetsOneInAtATime) {
    const Ref<AsyncLock> lock = Make<AsyncLock>();
    NoteAfter(lock->Enter(), &_notes, "a").Forget();
    NoteAfter(lock->Enter(), &_notes, "b").Forget();
    NoteAfter(lock->Enter(), &_notes, "c").Forget();
    EXPECT_THAT(_notes, ElementsAre("a"));
    // Each release lets in the one that has waited longest, and its coroutine runs within the
    // call. After the third release nobody is waiting, so d enters without a wait.
    lock->Release();
    EXPECT_THAT(_notes, ElementsAre("a", "b"));
    lock->Release();
    lock->Release();
    NoteAfter(lock->Enter(), &_notes, "d").Forget();
    EXPECT_THAT(_notes, ElementsAre("a", "b", "c", "d"));
}

TEST_F(TaskTest, ACancelledWaiterLeavesTheQueueOfTheAsyncLock) {
    const Ref<AsyncLock> lock = Make<AsyncLock>();
    const CancellationSource source;
    lock->Enter().Forget();
    const Task<> cancelled = lock->Enter(source.Token());
    const Task<> next = lock->Enter();
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());
    EXPECT_TRUE(lock->Enter(source.Token()).IsCancelled());
    // The lock must pass over both cancelled entries and go to next. If one of them still had a
    // place in the queue, next would not be completed here.
    lock->Release();
    EXPECT_TRUE(next.HasSucceeded());
    lock->Release();
    EXPECT_TRUE(lock->Enter().HasSucceeded());
}

// --- Lifetimes ---

namespace {

class Sleeper : public Counted {
public:
    Sleeper(Notes* notes, bool fails = false)
        : _witness(notes, "object") {
        if (fails) {
            // Starts a coroutine on the object before its constructor fails, so that a waiting
            // frame exists when the exception leaves.
            Sleep().Forget();
            throw InvalidOperationError("constructor");
        }
    }

    Task<> Sleep() {
        // The frame copies the pointer to the notes, so its own note does not depend on the object
        // being there.
        const Witness frame(_witness.Seen, "frame");
        co_await _signal.Task();
        _witness.Seen->push_back("woke");
    }

    void Wake() { _signal.TrySetResult(); }

private:
    // Already constructed when the constructor body throws, so it is destroyed and adds its note
    // in that case too.
    Witness _witness;
    TaskSource<> _signal;
};

Task<> WaitForOwnSignal(Notes* notes) {
    const Witness frame(notes, "frame");
    // The frame owns the signal it is waiting for, so no code outside can complete it and the
    // frame cannot be resumed.
    const TaskSource<> mine;
    co_await mine.Task();
}

Task<> WaitFor(Task<> other, Notes* notes, std::string name) {
    const Witness frame(notes, name);
    co_await other;
}

}

TEST_F(TaskTest, ATaskKeepsTheObjectWhoseFunctionItRuns) {
    Ref<Sleeper> sleeper = Make<Sleeper>(&_notes);
    Sleeper* const raw = sleeper.Get();
    sleeper->Sleep().Forget();
    sleeper = nullptr;
    EXPECT_TRUE(_notes.empty());
    // The running coroutine has kept the object, so raw is still valid here. The call resumes it
    // to its end, which destroys first the frame and then the object.
    raw->Wake();
    EXPECT_THAT(_notes, ElementsAre("woke", "frame", "object"));
}

TEST_F(TaskTest, AWaitThatNobodyCanEndIsDestroyedWithTheFrame) {
    {
        const TaskSource<> source;
        WaitFor(WaitFor(source.Task(), &_notes, "inner"), &_notes, "outer").Forget();
    }
    EXPECT_TRUE(_notes.empty());
    // The source went at the closing brace, but the frames stay until the next frame of the engine
    // clears them. Their order is left open.
    Turn();
    EXPECT_THAT(_notes, testing::UnorderedElementsAre("inner", "outer"));
}

TEST_F(TaskTest, AWaitForAnAbandonedSignalIsDestroyedToo) {
    const Task<> endless = TaskSource<>().Task();
    // Lets the engine deal with the abandoned signal first. What begins to wait for it afterwards
    // must still be destroyed, by the Turn that follows.
    Turn();
    WaitFor(endless, &_notes, "late").Forget();
    // The shared pointer lets the lambda be moved, which a Witness captured directly would
    // prevent.
    endless.Then([witness = std::make_shared<Witness>(&_notes, "continuation")] {});
    EXPECT_TRUE(_notes.empty());
    Turn();
    EXPECT_THAT(_notes, ElementsAre("late", "continuation"));
}

namespace {

Routine Step(Task<> task) {
    co_await task;
}

Task<> NoteAfterRoutine(RoutineHandle routine, Notes* notes) {
    co_await routine;
    notes->push_back("went on");
}

}

TEST_F(TaskTest, AWaitForARoutineEndsWhenTheRoutineCannotContinue) {
    const RoutineHandle routine = Step(TaskSource<>().Task()).Start();
    NoteAfterRoutine(routine, &_notes).Forget();
    const Task<> ended = routine.Ended();
    // The task that the routine waits for has lost its source. The routine is ended here, and
    // those waiting for it continue as after a normal end instead of being destroyed with it.
    Turn();
    EXPECT_FALSE(routine);
    EXPECT_TRUE(ended.HasSucceeded());
    EXPECT_THAT(_notes, ElementsAre("went on"));
}

namespace {

// Releases its only reference to itself during a call.
class Leaver : public Counted {
public:
    explicit Leaver(Notes* notes)
        : _notes(notes)
        , _self(this) {}

    void Leave() {
        _self = nullptr;
        // Reads a member after the last reference has been given up. That works as long as the
        // handle holds the object for the length of the call. The text is long so that it lies on
        // the heap, where a deletion that came too early can be noticed.
        _notes->push_back(_text);
    }

private:
    Notes* _notes;
    std::string _text = "A text that is too long to be anywhere but on the heap.";
    // Keeps the object alive once the reference returned by Make has gone, as the Handle in the
    // test does not.
    Ref<Leaver> _self;
};

}

TEST_F(TaskTest, AnObjectMayLoseItsLastHolderInACallThroughAHandle) {
    const Handle<Leaver> leaver = Make<Leaver>(&_notes);
    leaver->Leave();
    EXPECT_EQ(_notes.size(), 1u);
    EXPECT_FALSE(leaver);
    EXPECT_THROW(leaver->Leave(), MissingReferenceError);
}

TEST_F(TaskTest, AHandleStaysTheSameKeyAfterItsObjectHasGone) {
    Ref<Counted> first = Make<AsyncLock>();
    Ref<Counted> second = Make<AsyncLock>();
    const Handle<Counted> key = first;
    std::unordered_map<Handle<Counted>, int> numbers = {{first, 1}, {second, 2}};
    first = second = nullptr;
    EXPECT_EQ(numbers.at(key), 1);
    EXPECT_EQ(numbers.erase(key), 1u);
    EXPECT_EQ(numbers.size(), 1u);
    // A handle whose object has gone equals nullptr but not an empty handle. It keeps its
    // identity, and so it could still be found in the map and erased without touching the other
    // entry.
    EXPECT_TRUE(key == nullptr);
    EXPECT_FALSE(key == Handle<Counted>());
}

TEST_F(TaskTest, AFailingHandlerOfPauseOrFocusDoesNotStopTheOthers) {
    // The failing handlers are subscribed first, so a failure that ended the raise, as it does in
    // a plain Event, would keep the notes from being written.
    Game.PauseChanged().Subscribe([](bool) { throw FormatError("pause"); });
    Game.PauseChanged().Subscribe([this](bool) { _notes.push_back("paused"); });
    Game.FocusChanged().Subscribe([](bool) { throw FormatError("focus"); });
    Game.FocusChanged().Subscribe([this](bool) { _notes.push_back("unfocused"); });
    Game.ReportPause(true);
    Game.ReportFocus(false);
    Turn();
    EXPECT_THAT(_notes, ElementsAre("paused", "unfocused"));
    EXPECT_THAT(
        Logged(LogLevel::Exception), ElementsAre("Engine.FormatError: pause", "Engine.FormatError: focus"));
}

TEST_F(TaskTest, AConstructorThatFailsEndsTheTasksItStarted) {
    EXPECT_THROW(Make<Sleeper>(&_notes, true), InvalidOperationError);
    EXPECT_THAT(_notes, testing::UnorderedElementsAre("frame", "object"));
}

namespace {

class LateStarter : public Counted {
public:
    // The coroutine starts when no reference to the object is left, so its frame cannot keep the
    // object alive.
    ~LateStarter() { Work().Forget(); }

private:
    Task<> Work() {
        co_await NextFrame();
        // Reached only if the frame outlives the object, whose text would then be gone as well.
        ADD_FAILURE() << _text;
    }

    std::string _text = "The object has gone.";
};

}

TEST_F(TaskTest, ATaskStartedByADestructorEndsWithIt) {
    Make<LateStarter>();
    Turn(0, 2);
}

TEST_F(TaskTest, ShuttingDownWaitsForAllHandlersOfQuitting) {
    Game.Quitting().Subscribe([] { return Throw("quick"); });
    Game.Quitting().Subscribe([] { return Task<>(); });
    // The slowest handler decides when ShutDown returns. Neither the failure nor the default-made
    // task before it may cut the wait short.
    Game.Quitting().Subscribe([this] { return NoteAfter(DelayTask(0.2), &_notes, "slow"); });
    Game.ShutDown();
    EXPECT_THAT(_notes, ElementsAre("slow"));
}

TEST(RuntimeTest, ObjectsReleasedByOtherThreadsDuringTheShutdownAreDeleted) {
    // Repeated because the threads race with the end of the Runtime, and the order of their steps
    // can differ from round to round.
    for (int round = 0; round < 100; ++round) {
        std::vector<std::thread> threads;
        std::atomic<bool> isEnding = false;
        {
            const Runtime game;
            for (int i = 0; i < 3; ++i) {
                // Each thread owns an object and a signal that were made on the main thread. The
                // optional allows the signal to be dropped at a chosen point, before the object.
                threads.emplace_back([&isEnding, object = Ref<Counted>(Make<AsyncLock>()),
                                         source = std::optional(TaskSource<>())]() mutable {
                    isEnding.wait(false);
                    source->TrySetResult();
                    source.reset();
                    object = nullptr;
                });
            }
            // Set as the last step before game is destroyed, so the threads let go of their
            // objects about when the shutdown runs. The flag is declared outside the scope because
            // they may still read it afterwards.
            isEnding = true;
            isEnding.notify_all();
        }
        for (std::thread& thread : threads)
            thread.join();
    }
}

TEST_F(TaskTest, ShuttingDownDestroysWaitsThatHoldTheirOwnSignals) {
    WaitForOwnSignal(&_notes).Forget();
    Make<Sleeper>(&_notes)->Sleep().Forget();
    // An ordinary frame leaves both alone: each frame keeps, directly or through its object, the
    // signal that would resume it. Just the shutdown breaks these circles.
    Turn();
    EXPECT_TRUE(_notes.empty());
    Game.ShutDown();
    EXPECT_THAT(_notes, testing::UnorderedElementsAre("frame", "frame", "object"));
}
