#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Task.h"

#include <condition_variable>
#include <functional>
#include <memory>
#include <vector>

namespace Engine {

// The places in a frame where a part of the engine does its work, in their order.
enum class Phase {
    Early, // before anything of the game

    // In each physics step:
    Places,   // bodies and motors stand where they really are; then the components' step callbacks
    Motors,   // characters move
    Bodies,   // bodies move, with their joints and wheels
    Contacts, // triggers and collisions are told

    Poses,       // once after the physics steps: bodies and motors are shown between their last two poses
    Input,       // input events, each heard by the input actions as soon as it is applied
    Pointers,    // UI pointer events
    Agents,      // after the game's own frame callbacks and routines: navigation agents walk on
    Tweens,      // running tweens advance
    Animators,   // states with their behaviours, poses, clip events
    Constraints, // bones that turn to something or reach for it
    Springs,     // bones that follow late

    Cameras, // after late callbacks and destruction: virtual cameras and their blends
    Layout,  // what the canvases show
    Sound,
    Drawing, // cameras and canvases
};

enum class ClockMode {
    ByHand, // time moves only as Turn is told
    Live,   // real time and UTC are the machine's
};

// The running engine: owns everything that one run of the game shares, and turns its frames. There is one at
// a time, so that each test starts afresh. It is made, turned and ended on the thread that thereby is the
// main thread.
class Runtime {
public:
    explicit Runtime(ClockMode clocks = ClockMode::ByHand);
    // Ends the application: see ShutDown.
    ~Runtime();
    Runtime(const Runtime&) = delete;
    Runtime& operator=(const Runtime&) = delete;

    static Runtime& Current();
    static bool IsRunning();

    // Turns one frame that stands for this many seconds.
    void Turn(double seconds = 0);

    // Raised in each frame at this phase; see PhaseWork.
    EventPort<void()>& At(Phase phase);

    // The application's own events, raised through the main thread's queue.
    EventPort<void(bool hasFocus)>& FocusChanged() { return _focusChanged; }

    EventPort<void(bool isPaused)>& PauseChanged() { return _pauseChanged; }

    // Handlers may return a task that the end of the application waits for.
    EventPort<Task<>()>& Quitting() { return _quitting; }

    void ReportFocus(bool hasFocus);
    void ReportPause(bool isPaused);

    bool HasFocus() const { return _hasFocus; }

    // Asks the application to end: the loop that turns the frames checks IsQuitting.
    void Quit() { _isQuitting = true; }

    bool IsQuitting() const { return _isQuitting; }

    // Ends everything: quitting handlers are called and frames go on until their tasks have ended, for a
    // limited number of frames; then scenes, remaining tasks and the engine's parts are destroyed, the latest
    // part first.
    void ShutDown();

    // Blocks until another thread has posted work, or for this many seconds at the most.
    bool WaitForPostedWork(double seconds);

    // Whether work is under way on other threads that will post its outcome.
    bool HasOutsideWork() const { return _outsideWork > 0; }

    // The one T of this run, made at its first use.
    template <class T>
    T& Part() {
        const std::size_t index = IndexOfPart<T>();
        if (index >= _parts.size())
            _parts.resize(index + 1);
        if (!_parts[index]) {
            // Its constructor may ask for other parts.
            auto part = std::make_shared<T>();
            _parts.resize(std::max(_parts.size(), index + 1));
            _parts[index] = part;
            _partsInOrder.push_back(index);
        }
        return *static_cast<T*>(_parts[index].get());
    }

private:
    friend class OutsideWork;
    friend bool PostToMainThread(std::function<void()>);
    friend void RunAfterFrame(std::function<void()>);

    static std::size_t NextPartIndex();

    template <class T>
    static std::size_t IndexOfPart() {
        static const std::size_t index = NextPartIndex();
        return index;
    }

    void Post(std::function<void()> work);
    void RunPosted();
    void RunPhysics();
    void DestroyGivenUp();
    void RunLeftovers();
    void Raise(Phase phase);

    std::mutex _queueLock;
    std::condition_variable _posted;
    std::vector<std::function<void()>> _queue;
    std::vector<std::function<void()>> _afterFrame;
    std::atomic<int> _outsideWork = 0;
    std::vector<Event<void()>> _phases;
    Event<void(bool)> _focusChanged;
    Event<void(bool)> _pauseChanged;
    Event<Task<>()> _quitting;
    bool _hasFocus = true;
    bool _isQuitting = false;
    bool _isShutDown = false;
    double _physicsDue = 0;
    std::vector<std::shared_ptr<void>> _parts;
    std::vector<std::size_t> _partsInOrder;
    // The parts that the frame loop itself needs, up to its very end.
    std::size_t _ownParts = 0;
};

// Does a part's work at one phase of each frame, after that of the parts that came before it, for as long as
// this exists. A part holds it last, so that it ends first.
class PhaseWork {
public:
    PhaseWork(Phase phase, std::function<void()> work)
        : _phase(phase)
        , _work(Runtime::Current().At(phase).Subscribe(std::move(work))) {}

    ~PhaseWork() { Runtime::Current().At(_phase).Unsubscribe(_work); }

    PhaseWork(const PhaseWork&) = delete;
    PhaseWork& operator=(const PhaseWork&) = delete;

private:
    const Phase _phase;
    const Callback<void()> _work;
};

// The one T of the running engine, made at its first use and destroyed with the engine.
template <class T>
T& Part() {
    return Runtime::Current().Part<T>();
}

// Runs the work when the current frame ends, before the memory of destroyed objects is released. Main thread.
void RunAfterFrame(std::function<void()> work);

// Counts as work under way on another thread for as long as it exists.
class OutsideWork {
public:
    OutsideWork();

    OutsideWork(const OutsideWork&)
        : OutsideWork() {}

    OutsideWork& operator=(const OutsideWork&) = default;
    ~OutsideWork();
};

// Runs a function on a worker thread; its result or failure ends the task on the main thread.
template <class F, class T = std::invoke_result_t<F>>
Task<T> RunOnWorker(F function);

namespace Detail {

void RunOnWorkerThread(std::function<void()> work);

}

template <class F, class T>
Task<T> RunOnWorker(F function) {
    const TaskSource<T> source;
    Detail::RunOnWorkerThread([source, function = std::move(function), work = OutsideWork()]() mutable {
        try {
            if constexpr (std::is_void_v<T>) {
                function();
                source.TrySetResult();
            } else {
                source.TrySetResult(function());
            }
        } catch (...) {
            source.TrySetFailure(std::current_exception());
        }
    });
    return source.Task();
}

}
