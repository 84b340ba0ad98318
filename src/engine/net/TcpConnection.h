#pragma once

#include "engine/net/Address.h"
#include "engine/net/Socket.h"
#include "engine/values/Bytes.h"

#include <chrono>
#include <optional>
#include <span>

namespace Engine {

// A stream of bytes to another machine and back. One thread may read while another one writes; several
// writers must take turns.
class TcpConnection : public Socket {
public:
    using TimePoint = std::chrono::steady_clock::time_point;

    // Connects to the first of the host's addresses that answers before the deadline, and blocks until then.
    // Throws IoError if none does.
    static std::unique_ptr<TcpConnection> Open(const std::string& host, int port, TimePoint deadline);

    // The address that has answered.
    const Address& Peer() const { return _peer; }

    // Sends all bytes. Blocks while the other side cannot take them.
    void Send(ByteView bytes);

    // Sends as many bytes as possible without blocking, and returns their number.
    std::size_t SendSome(ByteView bytes);

    // Waits for bytes, stores them in the buffer and returns their number; 0 at the end of the stream and
    // after Close. Throws IoError if none come before the deadline.
    std::size_t Receive(std::span<std::uint8_t> buffer, std::optional<TimePoint> deadline = {});

private:
    explicit TcpConnection(const Address& address, TimePoint deadline);

    void WaitFor(short events, TimePoint deadline) const;

    const Address _peer;
};

}
