#include "engine/net/BackgroundThread.h"

#include "engine/core/Runtime.h"

namespace Engine {

// The background threads of the running engine.
class BackgroundThreads {
public:
    ~BackgroundThreads() {
        for (BackgroundThread* thread : Running)
            thread->End();
    }

    std::vector<BackgroundThread*> Running;
};

BackgroundThread::BackgroundThread(std::function<void()> run, std::function<void()> stop)
    : _stop(std::move(stop)) {
    Part<BackgroundThreads>().Running.push_back(this);
    _thread = std::thread(std::move(run));
}

BackgroundThread::~BackgroundThread() {
    if (!_thread.joinable())
        return;
    std::erase(Part<BackgroundThreads>().Running, this);
    End();
}

void BackgroundThread::End() {
    _stop();
    _thread.join();
}

}
