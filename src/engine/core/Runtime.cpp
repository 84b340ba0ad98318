/*
 * Runs one engine at a time, from its construction through its frames to an orderly end. Turn is
 * one frame: it moves the clocks, runs the work posted by other threads, catches up with physics,
 * then raises the phases in a fixed order with the scenes' updates, due waits and destruction in
 * between. Handlers and queued work run under Log::Guard, so a failing one is logged and the rest
 * go on. ShutDown keeps turning frames until the quitting handlers' tasks have ended, then takes
 * the scenes and parts down.
 */
#include "engine/core/Runtime.h"

#include "engine/core/FrameClock.h"
#include "engine/core/Log.h"
#include "engine/core/Workers.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoop.h"
#include "engine/tasks/Waits.h"

namespace Engine {

namespace {

// The longest physics time that one frame catches up with, in seconds.
constexpr double LongestCatchUp = 1.0 / 3;
// The number of frames that ShutDown waits at most for tasks of quitting handlers.
constexpr int MostShutDownFrames = 600;
// The duration of each of these frames, in seconds.
constexpr double ShutDownFrameDuration = 1.0 / 60;

// Makes testing the pointer and posting to its engine one step for other threads. It is taken
// before _queueLock, so do not call PostToMainThread while holding that one.
std::mutex runningLock;
Runtime* running = nullptr;
std::atomic<std::thread::id> mainThread;

// Calls all handlers, even if one of them fails.
void RaiseGuarded(const Event<void(bool)>& event, bool value) {
    event.ForEach([value](auto&& call) { Log::Guard([&] { call(value); }); });
}

void ContinueDueWaits(Detail::WaitPlace place) {
    (*Detail::waitLists)[static_cast<std::size_t>(place)].ContinueDue(Clock::FrameNumber());
}

}

// The id is read once, so that both comparisons see the same value even if the engine ends in
// between.
bool IsMainThread() {
    const std::thread::id id = mainThread;
    return id == std::thread::id() || id == std::this_thread::get_id();
}

bool PostToMainThread(std::function<void()> work) {
    const std::lock_guard lock(runningLock);
    if (running)
        running->Post(std::move(work));
    return running != nullptr;
}

// On the main thread the work waits for the next DestroyRequested; from another thread it goes
// through the posted queue. Without an engine it runs at once, which is why PostToMainThread gets
// a copy: work must still be callable after a refusal.
void RunAfterFrame(std::function<void()> work) {
    if (IsMainThread() && running)
        running->_afterFrame.push_back(std::move(work));
    else if (IsMainThread() || !PostToMainThread(work))
        work();
}

// Drawing must stay the last enumerator of Phase, because it sets the size of _phases. The check
// for a running engine comes first, so that a refused second one leaves the log and clocks of the
// first untouched.
Runtime::Runtime(ClockMode clocks)
    : _phases(static_cast<std::size_t>(Phase::Drawing) + 1) {
    if (running)
        throw InvalidOperationError("The engine is running already.");
    Log::Reset();
    Detail::theClock.Start(clocks == ClockMode::Live);
    mainThread = std::this_thread::get_id();
    {
        const std::lock_guard lock(runningLock);
        running = this;
    }
    Detail::waitLists = &Part<std::array<Detail::WaitList, 3>>();
    Part<SceneLoop>();
    Part<Scenes>();
    // ShutDown destroys only parts added after this point, since RunLeftovers still needs the
    // scenes afterwards.
    _ownParts = _partsInOrder.size();
}

Runtime::~Runtime() {
    ShutDown();
    // If ShutDown was called earlier, work may have been posted since.
    RunLeftovers();
    {
        const std::lock_guard lock(runningLock);
        running = nullptr;
    }
    // Objects whose last reference was released on another thread are deleted by posted work.
    RunPosted();
    Detail::waitLists = nullptr;
    // Cleared last, so that the work run above still counts as being on the main thread.
    mainThread = std::thread::id();
}

Runtime& Runtime::Current() {
    if (!running)
        throw InvalidOperationError("The engine is not running.");
    return *running;
}

bool Runtime::IsRunning() {
    return running != nullptr;
}

std::size_t Runtime::NextPartIndex() {
    static std::size_t next = 0;
    return next++;
}

EventPort<void()>& Runtime::At(Phase phase) {
    return _phases[static_cast<std::size_t>(phase)];
}

void Runtime::Raise(Phase phase) {
    _phases[static_cast<std::size_t>(phase)].ForEach([](auto&& call) { Log::Guard(call); });
}

void Runtime::Turn(double seconds) {
    using Detail::WaitPlace;
    auto& scenes = Part<SceneLoop>();
    Detail::theClock.Advance(seconds);
    Raise(Phase::Early);
    RunPosted();
    scenes.RunStarted();
    RunPhysics();
    Raise(Phase::Input);
    Raise(Phase::Pointers);
    ContinueDueWaits(WaitPlace::Tasks);
    scenes.RunFrames();
    ContinueDueWaits(WaitPlace::Routines);
    Raise(Phase::Agents);
    Raise(Phase::Tweens);
    Raise(Phase::Animators);
    Raise(Phase::Constraints);
    Raise(Phase::Springs);
    scenes.RunLate();
    // What the updates asked to destroy goes before cameras, layout and drawing run; the call at
    // the end of the frame deals with later requests.
    DestroyRequested();
    Raise(Phase::Cameras);
    Raise(Phase::Layout);
    Raise(Phase::Sound);
    Raise(Phase::Drawing);
    ContinueDueWaits(WaitPlace::EndOfFrame);
    DestroyRequested();
}

void Runtime::RunPhysics() {
    Detail::FrameClock& clock = Detail::theClock;
    const double frame = clock.Duration;
    // Time left over from earlier frames is added, but a long frame is cut to 1/3 s, or 16 steps
    // of 0.02 s, so that slow physics cannot pile up ever more steps.
    _physicsDue = std::min(_physicsDue + frame, std::max<double>(LongestCatchUp, clock.StepLength));
    while (_physicsDue >= clock.StepLength) {
        _physicsDue -= clock.StepLength;
        // Handlers that read Duration during a step see the step's length; the frame's own value
        // is put back after the loop.
        clock.Duration = clock.StepLength;
        Raise(Phase::Places);
        Part<SceneLoop>().RunSteps();
        Raise(Phase::Motors);
        Raise(Phase::Bodies);
        Raise(Phase::Contacts);
    }
    clock.Duration = frame;
    // A frame of 0.05 s with nothing left over runs two steps and leaves 0.01 s, which gives 0.5.
    clock.PartOfStep = static_cast<float>(_physicsDue / clock.StepLength);
    Raise(Phase::Poses);
}

void Runtime::DestroyRequested() {
    auto& scenes = Part<SceneLoop>();
    scenes.DestroyRequested();
    // The list is taken out first, because work may add more work; that then waits for the next
    // call instead of growing the vector being walked.
    for (auto& work : std::exchange(_afterFrame, {}))
        Log::Guard(work);
    scenes.ReleaseDestroyed();
}

void Runtime::Post(std::function<void()> work) {
    {
        const std::lock_guard lock(_queueLock);
        _queue.push_back(std::move(work));
    }
    _posted.notify_one();
}

void Runtime::RunPosted() {
    std::vector<std::function<void()>> snapshot;
    {
        // Swapping keeps the lock short and lets work post again without a deadlock; such posts
        // wait for the next call.
        const std::lock_guard lock(_queueLock);
        snapshot.swap(_queue);
    }
    for (auto& work : snapshot) {
        Log::Guard(work);
        // Release what the work holds now, not after the whole snapshot.
        work = nullptr;
    }
}

bool Runtime::WaitForPostedWork(double seconds) {
    std::unique_lock lock(_queueLock);
    // The condition is tested before sleeping, so work posted earlier ends the wait at once. False
    // means that the time ran out with the queue still empty.
    return _posted.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return !_queue.empty(); });
}

void Runtime::ReportFocus(bool hasFocus) {
    PostToMainThread([this, hasFocus] {
        // Only a change is raised: a second report of the same focus does nothing, whereas
        // ReportPause raises each report.
        if (std::exchange(_hasFocus, hasFocus) != hasFocus)
            RaiseGuarded(_focusChanged, hasFocus);
    });
}

void Runtime::ReportPause(bool isPaused) {
    PostToMainThread([this, isPaused] { RaiseGuarded(_pauseChanged, isPaused); });
}

void Runtime::ShutDown() {
    if (std::exchange(_isShutDown, true))
        return;
    _isQuitting = true;
    // Tasks that still wait must not go on while the handlers end what these tasks use.
    Detail::DestroyAllFrames();
    std::vector<Task<>> endings;
    _quitting.ForEach([&](auto&& call) {
        Log::Guard([&] {
            if (const Task<> ending = call())
                endings.push_back(ending);
        });
    });
    // True for an empty list, so no frames are turned if no handler returned a task.
    const auto haveEnded = [&] { return std::ranges::all_of(endings, &Task<>::IsCompleted); };
    for (int frame = 0; frame < MostShutDownFrames && !haveEnded(); ++frame) {
        // With a clock moved by hand and no outside work there is nothing to wait for, so the
        // frames follow each other without a pause. At most 600 frames of 1/60 s are turned, 10 s
        // in engine time.
        if (HasOutsideWork() || Detail::theClock.IsLive())
            WaitForPostedWork(ShutDownFrameDuration);
        Turn(ShutDownFrameDuration);
    }
    if (!haveEnded())
        Log::Warning("The application ends although some of its parts have not finished.");

    Part<Scenes>().EndAll();
    RunLeftovers();
    // Destroy the latest part first, because it may rely on earlier ones.
    while (_partsInOrder.size() > _ownParts) {
        const std::size_t part = _partsInOrder.back();
        // Removed from the list before it is destroyed, so that a part added by its destructor is
        // not popped in its place.
        _partsInOrder.pop_back();
        _parts[part].reset();
    }
    RunLeftovers();
}

// Repeats until a round leaves both queues empty. The limit on rounds stops work that keeps
// posting itself from blocking the end forever.
void Runtime::RunLeftovers() {
    // Destroying tasks can post work, and the work can start tasks and make objects.
    for (int round = 0; round < MostShutDownFrames; ++round) {
        RunPosted();
        Part<Scenes>().EndAll();
        Detail::DestroyAllFrames();
        DestroyRequested();
        const std::lock_guard lock(_queueLock);
        if (_queue.empty() && _afterFrame.empty())
            return;
    }
}

// While such an object exists, ShutDown pauses for posted work between frames even if the clock is
// not live. It must be destroyed before the engine is: Current throws without one, and an
// exception leaving a destructor ends the program.
OutsideWork::OutsideWork() {
    ++Runtime::Current()._outsideWork;
}

OutsideWork::~OutsideWork() {
    --Runtime::Current()._outsideWork;
}

}
