#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

// A few threads for work that would block a frame: Part<Workers>(). The destructor waits for the work that is
// running and drops the rest.
class Workers {
public:
    Workers();
    ~Workers();

    void Run(std::function<void()> work);

private:
    void Serve();

    std::mutex _lock;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _work;
    bool _isEnding = false;
    std::vector<std::thread> _threads;
};

}
