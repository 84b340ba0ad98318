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
    Early, // before any work of the game

    // In each physics step:
    Places,   // bodies and motors return to their simulated poses; then the components' step callbacks
    Motors,   // characters move
    Bodies,   // bodies move, with their joints and wheels
    Contacts, // components are notified of triggers and collisions

    Poses,       // once after the physics steps: bodies and motors are shown between their last two poses
    Input,       // input events, each handled by the input actions as soon as it is applied
    Pointers,    // UI pointer events
    Agents,      // after the game's own frame callbacks and routines: navigation agents move
    Tweens,      // running tweens advance
    Animators,   // states with their behaviours, poses, clip events
    Constraints, // bones that turn to a target or reach for it
    Springs,     // bones that lag behind as if on springs

    Cameras, // after late callbacks and destruction: virtual cameras and their blends
    Layout,  // what the canvases show
    Sound,
    Drawing, // cameras and canvases
};

enum class ClockMode {
    ByHand, // time moves only by what is passed to Turn
    Live,   // real time and UTC follow the machine's clocks
};

// The running engine: owns everything that one run of the game shares, and runs its frames. Only one can
// exist at a time; each test makes its own. The thread that makes it becomes the main thread, and must also
// run its frames and destroy it.
class Runtime {
public:
    explicit Runtime(ClockMode clocks = ClockMode::ByHand);
    // Ends the application: see ShutDown.
    ~Runtime();
    Runtime(const Runtime&) = delete;
    Runtime& operator=(const Runtime&) = delete;

    static Runtime& Current();
    static bool IsRunning();

    // Runs one frame and moves the clocks by this many seconds.
    void Turn(double seconds = 0);

    // Raised at this phase of each frame, or of each physics step; see PhaseWork.
    EventPort<void()>& At(Phase phase);

    // The application's own events, raised through the main thread's queue.
    EventPort<void(bool hasFocus)>& FocusChanged() { return _focusChanged; }

    EventPort<void(bool isPaused)>& PauseChanged() { return _pauseChanged; }

    // Raised when the application ends. The engine waits for the tasks that handlers return.
    EventPort<Task<>()>& Quitting() { return _quitting; }

    void ReportFocus(bool hasFocus);
    void ReportPause(bool isPaused);

    // Asks the application to end: the main loop checks IsQuitting after each frame.
    void Quit() { _isQuitting = true; }

    bool IsQuitting() const { return _isQuitting; }

    // Ends the application. Destroys all tasks that still wait, then calls the quitting handlers and runs
    // frames until the handlers' tasks have ended, up to a limited number of frames. Then destroys the
    // scenes, what is left of the tasks, and the engine's parts, the latest part first.
    void ShutDown();

    // Blocks until another thread has posted work, for at most this many seconds. Returns whether there is
    // work.
    bool WaitForPostedWork(double seconds);

    // Whether other threads are busy with work whose result they will post.
    bool HasOutsideWork() const { return _outsideWork > 0; }

    // The one T of this run, made at its first use.
    template <class T>
    T& Part() {
        const std::size_t index = IndexOfPart<T>();
        if (index >= _parts.size())
            _parts.resize(index + 1);
        if (!_parts[index]) {
            // The part's constructor may ask for other parts.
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
    void DestroyRequested();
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
    // The number of parts that the frame loop itself needs. They come first in _partsInOrder and are
    // destroyed last.
    std::size_t _ownParts = 0;
};

// Calls a function at one phase of each frame for as long as this exists, after the functions that were added
// earlier. A part declares it as its last member, so that the calls end before the other members are
// destroyed.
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

// Runs the work when destroyed objects are next released, before their memory goes. A call from another
// thread posts it to the main thread instead. Without an engine it runs at once.
void RunAfterFrame(std::function<void()> work);

// Marks that another thread is at work, for as long as this exists: see Runtime::HasOutsideWork.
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
