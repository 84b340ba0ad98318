#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

// A socket that listens on loopback, made without the classes under test.
class Listener {
public:
    explicit Listener(int waitingConnections = 8)
        : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(_socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
        listen(_socket, waitingConnections);
        socklen_t length = sizeof address;
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &length);
        Port = ntohs(address.sin_port);
    }

    ~Listener() { close(_socket); }

    int Accept() const { return accept(_socket, nullptr, nullptr); }

    int Socket() const { return _socket; }

    int Port = 0;

private:
    int _socket;
};

// A port on loopback that refuses connections. No other program can take it meanwhile, but a local HTTP
// server can begin to listen there.
class RefusingPort {
public:
    RefusingPort()
        : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        const int yes = 1;
        setsockopt(_socket, SOL_SOCKET, SO_REUSEPORT, &yes, sizeof yes);
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), length);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &length);
        Number = ntohs(address.sin_port);
    }

    ~RefusingPort() { close(_socket); }

    RefusingPort(const RefusingPort&) = delete;
    RefusingPort& operator=(const RefusingPort&) = delete;

    int Number = 0;

private:
    int _socket;
};
