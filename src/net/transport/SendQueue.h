#pragma once

#include "engine/values/Bytes.h"

#include <condition_variable>
#include <mutex>

namespace Engine {
class TcpConnection;
}

namespace Gravelwing {

// Sends frames to the server, from any thread. While the server reads, a frame is sent within the call.
// Otherwise it is queued, and the caller does not wait.
class SendQueue {
public:
    explicit SendQueue(Engine::TcpConnection& connection)
        : _connection(connection) {}

    // Sends or queues a frame. Returns false if the queue is full. Throws IoError if the connection is
    // broken.
    [[nodiscard]] bool Add(Engine::ByteView frame);

    // Sends the queued frames until Close. To be run on a thread of its own.
    void Serve();

    // Makes Serve return. The connection must be closed too, if Serve may be sending.
    void Close();

private:
    Engine::TcpConnection& _connection;
    std::mutex _lock;
    std::condition_variable _changed;
    Engine::Bytes _queued;
    // Whether Serve is sending frames that it has taken from the queue. New frames must then be queued behind
    // them.
    bool _isSending = false;
    bool _isClosed = false;
};

}
