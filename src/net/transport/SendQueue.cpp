/*
 * Sends frames in order over one connection, directly while nothing waits and otherwise through a
 * buffer that Serve empties. The lock guards the buffer and the flags but is released while Serve
 * sends, so that Add can still queue frames.
 */
#include "net/transport/SendQueue.h"

#include "engine/net/TcpConnection.h"

namespace Gravelwing {

namespace {

// In bytes: enough for many seconds of play. The system's own buffer is not included.
constexpr std::size_t MaximumQueuedBytes = 1 << 20;

}

bool SendQueue::Add(Engine::ByteView frame) {
    const std::lock_guard lock(_lock);
    if (_queued.empty() && !_isSending)
        frame = frame.subspan(_connection.SendSome(frame));
    if (frame.empty())
        return true;
    // Checked before appending, so one frame may overshoot the limit. The rest of a partly sent
    // frame always passes, because the queue was empty.
    if (_queued.size() > MaximumQueuedBytes)
        return false;
    _queued.insert(_queued.end(), frame.begin(), frame.end());
    _changed.notify_one();
    return true;
}

void SendQueue::Serve() {
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock, [this] { return _isClosed || !_queued.empty(); });
        if (_isClosed)
            return;
        const Engine::Bytes taken = std::exchange(_queued, {});
        _isSending = true;
        lock.unlock();
        _connection.Send(taken);
        lock.lock();
        _isSending = false;
    }
}

void SendQueue::Close() {
    const std::lock_guard lock(_lock);
    _isClosed = true;
    _changed.notify_one();
}

}
