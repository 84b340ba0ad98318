#pragma once

#include "engine/tasks/Cancellation.h"

#include <deque>

namespace Engine {

// A semaphore with one slot, for work that must not overlap on the main thread. A caller that finds the slot
// taken waits in a queue, without blocking the frame.
class AsyncLock : public Counted {
public:
    // The task ends once the caller has the slot; the caller gives it back with Release. Cancelling the token
    // takes the caller out of the queue. A caller that may be destroyed while it waits must then cancel the
    // token, or the slot would stay taken for ever.
    Task<> Enter(const CancellationToken& token = {}) {
        const TaskSource<> turn;
        if (token.IsCancelled())
            turn.TrySetCancelled();
        else if (!std::exchange(_isTaken, true))
            turn.TrySetResult();
        else
            _queue.push_back({turn, token.Register([turn] { turn.TrySetCancelled(); })});
        return turn.Task();
    }

    // Passes the slot on to the next caller in the queue.
    void Release() {
        while (!_queue.empty()) {
            const TaskSource<> next = _queue.front().Turn;
            _queue.pop_front();
            if (next.TrySetResult())
                return;
        }
        _isTaken = false;
    }

private:
    struct Waiting {
        TaskSource<> Turn;
        CancellationRegistration AtCancellation;
    };

    bool _isTaken = false;
    std::deque<Waiting> _queue;
};

}
