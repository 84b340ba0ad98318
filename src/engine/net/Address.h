#pragma once

#include <string>
#include <sys/socket.h>
#include <vector>

namespace Engine {

// A machine's address on the network, with a port.
class Address {
public:
    // An empty address, for UdpSocket::Receive to fill in.
    Address() = default;

    // All addresses of a host name, or the one of a numeric address. None if the name is unknown; any other
    // failure throws IoError. Blocks until the system has looked the name up.
    static std::vector<Address> Find(const std::string& host, int port);

    bool IsIPv6() const { return _address.ss_family == AF_INET6; }

    int Port() const;

    // The same machine, with another port.
    Address WithPort(int port) const;

    friend bool operator==(const Address& a, const Address& b);

private:
    friend class TcpConnection;
    friend class UdpSocket;

    const sockaddr* Raw() const { return reinterpret_cast<const sockaddr*>(&_address); }

    sockaddr* Raw() { return reinterpret_cast<sockaddr*>(&_address); }

    sockaddr_storage _address = {};
    socklen_t _length = sizeof _address;
};

}
