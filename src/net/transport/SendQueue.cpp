#include "net/transport/SendQueue.h"

#include "engine/net/TcpConnection.h"

namespace Gravelwing {

namespace {

// In bytes. Many seconds of play, and what the system keeps comes on top of it.
constexpr std::size_t MostWaiting = 1 << 20;

}

bool SendQueue::Add(Engine::ByteView frame) {
    const std::lock_guard lock(_lock);
    if (_waiting.empty() && !_isSending)
        frame = frame.subspan(_connection.SendSome(frame));
    if (frame.empty())
        return true;
    if (_waiting.size() > MostWaiting)
        return false;
    _waiting.insert(_waiting.end(), frame.begin(), frame.end());
    _changed.notify_one();
    return true;
}

void SendQueue::Serve() {
    std::unique_lock lock(_lock);
    while (true) {
        _changed.wait(lock, [this] { return _isClosed || !_waiting.empty(); });
        if (_isClosed)
            return;
        const Engine::Bytes taken = std::exchange(_waiting, {});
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
