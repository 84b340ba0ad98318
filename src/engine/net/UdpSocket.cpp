#include "engine/net/UdpSocket.h"

#include <cerrno>

namespace Engine {

UdpSocket::UdpSocket(Family family)
    : Socket(family == Family::IPv6 ? AF_INET6 : AF_INET, SOCK_DGRAM) {
    Address any;
    any._address.ss_family = family == Family::IPv6 ? AF_INET6 : AF_INET;
    if (bind(Number(), any.Raw(), any._length) != 0)
        ThrowSocketError("Could not bind a socket for datagrams", errno);
}

void UdpSocket::SendTo(const Address& receiver, ByteView bytes) {
    while (sendto(Number(), bytes.data(), bytes.size(), MSG_NOSIGNAL, receiver.Raw(), receiver._length) < 0) {
        if (errno != EINTR)
            ThrowSocketError("Could not send a datagram", errno);
    }
}

std::optional<std::size_t> UdpSocket::Receive(std::span<std::uint8_t> buffer, Address& sender) {
    while (true) {
        sender._length = sizeof sender._address;
        const ssize_t received =
            recvfrom(Number(), buffer.data(), buffer.size(), 0, sender.Raw(), &sender._length);
        if (IsClosed())
            return {};
        if (received >= 0)
            return static_cast<std::size_t>(received);
        if (errno != EINTR)
            ThrowSocketError("Could not receive a datagram", errno);
    }
}

}
