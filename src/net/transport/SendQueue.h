#pragma once

#include "engine/values/Bytes.h"

#include <condition_variable>
#include <mutex>

namespace Engine {
class TcpConnection;
}

namespace Gravelwing {

// Frames on their way to the server, from any thread. As long as the server reads, they leave inside the
// call; once it is slow, they wait here in their order, and the caller goes on.
class SendQueue {
public:
    explicit SendQueue(Engine::TcpConnection& connection)
        : _connection(connection) {}

    // Sends a frame or lets it wait. Gives false if too much is waiting already, and throws IoError if the
    // connection is broken.
    [[nodiscard]] bool Add(Engine::ByteView frame);

    // Sends what waits, until Close. For a thread of its own.
    void Serve();

    // Makes Serve return, once the connection has been closed too.
    void Close();

private:
    Engine::TcpConnection& _connection;
    std::mutex _lock;
    std::condition_variable _changed;
    Engine::Bytes _waiting;
    // Whether the serving thread has taken something that is not sent yet: all else comes after it.
    bool _isSending = false;
    bool _isClosed = false;
};

}
