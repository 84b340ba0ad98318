/*
 * Times the engine's frame loop, its waiting tasks and its events. The first two run beside a bare
 * version with the same Count of 10000 items, so the ratio of the times shows the engine's
 * overhead per item. The bodies do next to nothing, which lets that overhead dominate. Waiting and
 * raising must also not allocate once they are set up.
 */
#include "Allocations.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Waits.h"
#include "Limit.h"

using namespace Engine;

namespace {

constexpr int Count = 10000;

// Frames are compared with the bare calls, and waits with the bare resumptions, that they consist of.
const Limit FrameOverhead("Frame", 3, "VirtualCalls");
const Limit WaitOverhead("TasksWaitingForTheNextFrame", 4, "BareResumptions");

class Idle : public Component {
public:
    void OnFrame() override { benchmark::DoNotOptimize(this); }
};

void Frame(benchmark::State& state) {
    Runtime game;
    for (int i = 0; i < Count; ++i)
        NewNode("idle").Add<Idle>();
    game.Turn();
    for (auto _ : state)
        game.Turn();
}

void VirtualCalls(benchmark::State& state) {
    Runtime game;
    std::vector<Component*> components;
    for (int i = 0; i < Count; ++i)
        components.push_back(&NewNode("idle").Add<Idle>());
    for (auto _ : state) {
        for (Component* component : components)
            component->OnFrame();
    }
}

Task<> WaitForever(long* resumptions) {
    while (true) {
        co_await NextFrame();
        ++*resumptions;
    }
}

void TasksWaitingForTheNextFrame(benchmark::State& state) {
    Runtime game;
    long resumptions = 0;
    for (int i = 0; i < Count; ++i)
        WaitForever(&resumptions).Forget();
    // The coroutines and their first waits get their memory before the limit below starts to
    // count.
    game.Turn();
    const AllocationLimit none(state, 0);
    for (auto _ : state)
        game.Turn();
    benchmark::DoNotOptimize(resumptions);
}

// The least that a coroutine needs. It suspends as soon as it is created, so its body doesn't run
// before the first resume. The handle doesn't own the coroutine's memory: whoever holds it must
// call destroy.
struct BareCoroutine {
    struct promise_type {
        BareCoroutine get_return_object() {
            return {std::coroutine_handle<promise_type>::from_promise(*this)};
        }

        std::suspend_always initial_suspend() { return {}; }

        std::suspend_always final_suspend() noexcept { return {}; }

        void return_void() {}

        void unhandled_exception() {}
    };

    std::coroutine_handle<> Handle;
};

BareCoroutine SuspendForever(long* resumptions) {
    while (true) {
        co_await std::suspend_always();
        ++*resumptions;
    }
}

void BareResumptions(benchmark::State& state) {
    long resumptions = 0;
    std::vector<std::coroutine_handle<>> handles;
    for (int i = 0; i < Count; ++i)
        handles.push_back(SuspendForever(&resumptions).Handle);
    // The first pass only brings each coroutine to its co_await, and the later ones count. Three
    // passes give 2 * 10000 resumptions.
    for (auto _ : state) {
        for (const std::coroutine_handle<> handle : handles)
            handle.resume();
    }
    // The loops never finish, so their memory is freed only here. Each coroutine is suspended at
    // this point, as destroy requires.
    for (const std::coroutine_handle<> handle : handles)
        handle.destroy();
    benchmark::DoNotOptimize(resumptions);
}

struct Listener : Counted {
    void OnRaised(int value) { Sum += value; }

    long Sum = 0;
};

void RaisingAnEvent(benchmark::State& state) {
    Runtime game;
    Event<void(int)> event;
    std::vector<Ref<Listener>> listeners;
    // The event gets plain pointers, while the vector holds the references to the listeners.
    for (int i = 0; i < 4; ++i)
        event.Subscribe(listeners.emplace_back(Make<Listener>()).Get(), &Listener::OnRaised);
    const AllocationLimit none(state, 0);
    for (auto _ : state)
        event.Raise(1);
}

BENCHMARK(Frame);
BENCHMARK(VirtualCalls);
BENCHMARK(TasksWaitingForTheNextFrame);
BENCHMARK(BareResumptions);
BENCHMARK(RaisingAnEvent);

}
