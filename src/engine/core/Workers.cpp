#include "engine/core/Workers.h"

#include "engine/core/Runtime.h"

namespace Engine {

namespace {

constexpr int Threads = 4;

}

Workers::Workers() {
    for (int i = 0; i < Threads; ++i)
        _threads.emplace_back([this] { Serve(); });
}

Workers::~Workers() {
    {
        const std::lock_guard lock(_lock);
        _isEnding = true;
    }
    _changed.notify_all();
    for (std::thread& thread : _threads)
        thread.join();
}

void Workers::Run(std::function<void()> work) {
    {
        const std::lock_guard lock(_lock);
        _work.push_back(std::move(work));
    }
    _changed.notify_one();
}

void Workers::Serve() {
    while (true) {
        std::function<void()> work;
        {
            std::unique_lock lock(_lock);
            _changed.wait(lock, [this] { return _isEnding || !_work.empty(); });
            if (_isEnding)
                return;
            work = std::move(_work.front());
            _work.pop_front();
        }
        work();
    }
}

void Detail::RunOnWorkerThread(std::function<void()> work) {
    Part<Workers>().Run(std::move(work));
}

}
