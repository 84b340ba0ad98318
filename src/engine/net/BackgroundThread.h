#pragma once

#include <functional>
#include <thread>

namespace Engine {

// A thread that mostly waits for something outside the engine, such as another machine. It ends when this
// object is destroyed, and at the latest with the engine, so that the objects that it holds can still be
// destroyed on the main thread. Made and destroyed on the main thread.
class BackgroundThread {
public:
    // `run` runs on the thread. `stop` must make it return soon; it is called on the main thread, even if
    // `run` has already returned.
    BackgroundThread(std::function<void()> run, std::function<void()> stop);
    ~BackgroundThread();
    BackgroundThread(const BackgroundThread&) = delete;
    BackgroundThread& operator=(const BackgroundThread&) = delete;

private:
    friend class BackgroundThreads;

    void End();

    std::function<void()> _stop;
    std::thread _thread;
};

}
