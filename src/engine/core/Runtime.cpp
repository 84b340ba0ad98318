#include "engine/core/Runtime.h"

#include "engine/core/FrameClock.h"
#include "engine/core/Log.h"
#include "engine/core/Workers.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoop.h"
#include "engine/tasks/Waits.h"

namespace Engine {

namespace {

// The most physics that one frame makes up for, in seconds.
constexpr double LongestPhysics = 1.0 / 3;
// How long the end of the application waits for handlers that do not finish, in frames.
constexpr int LongestEnd = 600;
// The duration that each of these frames stands for, in seconds.
constexpr double LastFrameDuration = 1.0 / 60;

std::mutex runningLock;
Runtime* running = nullptr;
std::atomic<std::thread::id> mainThread;

// One handler's failure keeps none of the others from being called.
void RaiseGuarded(const Event<void(bool)>& event, bool value) {
    event.ForEach([value](auto&& call) { Log::Guard([&] { call(value); }); });
}

void PassWaits(Detail::WaitPlace place) {
    (*Detail::waitLists)[static_cast<std::size_t>(place)].Pass(Clock::FrameNumber());
}

}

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

void RunAfterFrame(std::function<void()> work) {
    if (IsMainThread() && running)
        running->_afterFrame.push_back(std::move(work));
    else if (IsMainThread() || !PostToMainThread(work))
        work();
}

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
    _ownParts = _partsInOrder.size();
}

Runtime::~Runtime() {
    ShutDown();
    // ShutDown may have been called earlier: work that has been posted since is still to be done.
    RunLeftovers();
    {
        const std::lock_guard lock(runningLock);
        running = nullptr;
    }
    // Objects whose last holder let go on another thread are deleted by posted work.
    RunPosted();
    Detail::waitLists = nullptr;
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
    PassWaits(WaitPlace::Tasks);
    scenes.RunFrames();
    PassWaits(WaitPlace::Routines);
    Raise(Phase::Agents);
    Raise(Phase::Tweens);
    Raise(Phase::Animators);
    Raise(Phase::Constraints);
    Raise(Phase::Springs);
    scenes.RunLate();
    DestroyGivenUp();
    Raise(Phase::Cameras);
    Raise(Phase::Layout);
    Raise(Phase::Sound);
    Raise(Phase::Drawing);
    PassWaits(WaitPlace::EndOfFrame);
    DestroyGivenUp();
}

void Runtime::RunPhysics() {
    Detail::FrameClock& clock = Detail::theClock;
    const double frame = clock.Duration;
    _physicsDue = std::min(_physicsDue + frame, std::max<double>(LongestPhysics, clock.StepLength));
    while (_physicsDue >= clock.StepLength) {
        _physicsDue -= clock.StepLength;
        clock.Duration = clock.StepLength;
        Raise(Phase::Places);
        Part<SceneLoop>().RunSteps();
        Raise(Phase::Motors);
        Raise(Phase::Bodies);
        Raise(Phase::Contacts);
    }
    clock.Duration = frame;
    clock.PartOfStep = static_cast<float>(_physicsDue / clock.StepLength);
    Raise(Phase::Poses);
}

void Runtime::DestroyGivenUp() {
    auto& scenes = Part<SceneLoop>();
    scenes.DestroyRequested();
    for (auto& work : std::exchange(_afterFrame, {}))
        Log::Guard(work);
    scenes.Forget();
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
        const std::lock_guard lock(_queueLock);
        snapshot.swap(_queue);
    }
    for (auto& work : snapshot) {
        Log::Guard(work);
        // What the work holds goes now, not when the whole snapshot has run.
        work = nullptr;
    }
}

bool Runtime::WaitForPostedWork(double seconds) {
    std::unique_lock lock(_queueLock);
    return _posted.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return !_queue.empty(); });
}

void Runtime::ReportFocus(bool hasFocus) {
    PostToMainThread([this, hasFocus] {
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
    std::vector<Task<>> endings;
    _quitting.ForEach([&](auto&& call) {
        Log::Guard([&] {
            if (const Task<> ending = call())
                endings.push_back(ending);
        });
    });
    const auto haveEnded = [&] { return std::ranges::all_of(endings, &Task<>::IsCompleted); };
    for (int frame = 0; frame < LongestEnd && !haveEnded(); ++frame) {
        if (HasOutsideWork() || Detail::theClock.IsLive())
            WaitForPostedWork(LastFrameDuration);
        Turn(LastFrameDuration);
    }
    if (!haveEnded())
        Log::Warning("The application ends although some of its parts have not finished.");

    Part<Scenes>().EndAll();
    RunLeftovers();
    // The latest part first: it may rely on earlier ones.
    while (_partsInOrder.size() > _ownParts) {
        const std::size_t part = _partsInOrder.back();
        _partsInOrder.pop_back();
        _parts[part].reset();
    }
    RunLeftovers();
}

void Runtime::RunLeftovers() {
    // Destroying tasks can post work, and the work can start tasks and make objects.
    for (int round = 0; round < LongestEnd; ++round) {
        RunPosted();
        Part<Scenes>().EndAll();
        Detail::DestroyAllFrames();
        DestroyGivenUp();
        const std::lock_guard lock(_queueLock);
        if (_queue.empty() && _afterFrame.empty())
            return;
    }
}

OutsideWork::OutsideWork() {
    ++Runtime::Current()._outsideWork;
}

OutsideWork::~OutsideWork() {
    --Runtime::Current()._outsideWork;
}

}
