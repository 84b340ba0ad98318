#pragma once

#include "engine/tasks/Task.h"

#include <deque>

namespace Engine {

// A semaphore with one slot, for work that must not overlap on the main thread: whoever finds it taken waits
// in line without blocking the frame.
class AsyncLock : public Counted {
public:
    // Ends once the slot is the caller's, who gives it back with Release.
    Task<> Enter() {
        if (!std::exchange(_isTaken, true))
            return CompletedTask();
        return _line.emplace_back().Task();
    }

    // Hands the slot to the next in line.
    void Release() {
        if (_line.empty()) {
            _isTaken = false;
            return;
        }
        const TaskSource<> next = _line.front();
        _line.pop_front();
        next.TrySetResult();
    }

private:
    bool _isTaken = false;
    std::deque<TaskSource<>> _line;
};

}
