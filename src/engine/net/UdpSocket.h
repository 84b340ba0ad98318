#pragma once

#include "engine/net/Address.h"
#include "engine/net/Socket.h"
#include "engine/values/Bytes.h"

#include <optional>
#include <span>

namespace Engine {

// Sends and receives datagrams, from a port that the system picks. Any number of threads may use it.
class UdpSocket : public Socket {
public:
    enum class Family { IPv4, IPv6 };

    explicit UdpSocket(Family family);

    void SendTo(const Address& receiver, ByteView bytes);

    // Waits for a datagram, stores it in the buffer and returns its size. Bytes that do not fit are lost.
    // None after Close.
    std::optional<std::size_t> Receive(std::span<std::uint8_t> buffer, Address& sender);
};

}
