#include "engine/net/Socket.h"

#include "engine/core/Error.h"

#include <cerrno>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace Engine {

void ThrowSocketError(const char* what, int error) {
    throw IoError(std::string(what) + ": " + std::generic_category().message(error));
}

Socket::Socket(int family, int type)
    : _number(socket(family, type | SOCK_CLOEXEC, 0)) {
    if (_number < 0)
        ThrowSocketError("Could not make a socket", errno);
}

Socket::~Socket() {
    close(_number);
}

void Socket::Close() {
    _isClosed = true;
    // This also wakes threads that wait for datagrams. The error for a socket without a connection is
    // ignored.
    shutdown(_number, SHUT_RDWR);
}

}
