#pragma once

#include <functional>

namespace Engine {

// Whether the caller is on the thread that runs the game. While no engine exists, every thread counts as that
// thread.
bool IsMainThread();

// Queues work for the main thread, from any thread. It runs in posting order at the next frame's snapshot of
// the queue, never inside this call. False if no engine is running: the work is dropped.
bool PostToMainThread(std::function<void()> work);

}
