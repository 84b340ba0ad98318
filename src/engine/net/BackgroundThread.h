#pragma once

#include <functional>
#include <thread>

namespace Engine {

// A thread that spends its time waiting for something outside the engine, such as another machine. It ends
// with this object, and at the latest with the engine: what it holds is then let go while there still is a
// main thread to destroy it. Made, ended and destroyed there.
class BackgroundThread {
public:
    // `stop` must make `run` return soon. It is called on the main thread, also when `run` has returned.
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
