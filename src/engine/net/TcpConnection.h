#pragma once

#include "engine/net/Address.h"
#include "engine/net/Socket.h"
#include "engine/values/Bytes.h"

#include <chrono>
#include <optional>
#include <span>

namespace Engine {

// A stream of bytes to another machine and back. One thread may read while others write; a writer sees to it
// that writers take turns.
class TcpConnection : public Socket {
public:
    using TimePoint = std::chrono::steady_clock::time_point;

    // Connects, blocking the caller, to the first of the host's addresses that answers before the deadline.
    // An IoError tells why none did.
    static std::unique_ptr<TcpConnection> Open(const std::string& host, int port, TimePoint deadline);

    // Sends everything, and waits until the other side has room for it.
    void Send(ByteView bytes);

    // Sends as much as there is room for now, and gives how much that is.
    std::size_t SendSome(ByteView bytes);

    // Waits for bytes and gives how many came, at most as many as there is room for; 0 at the end of the
    // stream and once closed.
    std::size_t Receive(std::span<std::uint8_t> room, std::optional<TimePoint> deadline = {});

private:
    explicit TcpConnection(const Address& address, TimePoint deadline);

    void WaitFor(short events, TimePoint deadline) const;
};

}
