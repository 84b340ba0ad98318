#include "engine/net/TcpConnection.h"

#include "engine/core/Error.h"

#include <cerrno>
#include <fcntl.h>
#include <poll.h>

namespace Engine {

std::unique_ptr<TcpConnection> TcpConnection::Open(const std::string& host, int port, TimePoint deadline) {
    std::exception_ptr failure = std::make_exception_ptr(IoError("Nobody knows the host " + host));
    const std::vector<Address> addresses = Address::Find(host, port);
    std::ptrdiff_t left = std::ssize(addresses);
    for (const Address& address : addresses) {
        // An address that doesn't answer leaves half of the time for the others.
        const TimePoint now = std::chrono::steady_clock::now();
        const TimePoint limit = --left > 0 ? now + (deadline - now) / 2 : deadline;
        try {
            return std::unique_ptr<TcpConnection>(new TcpConnection(address, limit));
        } catch (const IoError&) {
            failure = std::current_exception();
        }
    }
    std::rethrow_exception(failure);
}

TcpConnection::TcpConnection(const Address& address, TimePoint deadline)
    : Socket(address.Raw()->sa_family, SOCK_STREAM)
    , _peer(address) {
    constexpr const char* task = "Could not connect";
    const int flags = fcntl(Number(), F_GETFL);
    fcntl(Number(), F_SETFL, flags | O_NONBLOCK);
    if (connect(Number(), address.Raw(), address._length) != 0) {
        if (errno != EINPROGRESS)
            ThrowSocketError(task, errno);
        WaitFor(POLLOUT, deadline);
        int error = 0;
        socklen_t length = sizeof error;
        getsockopt(Number(), SOL_SOCKET, SO_ERROR, &error, &length);
        if (error != 0)
            ThrowSocketError(task, error);
    }
    fcntl(Number(), F_SETFL, flags);
}

void TcpConnection::Send(ByteView bytes) {
    while (!bytes.empty()) {
        // Without this flag, a closed connection would raise a signal that ends the program.
        const ssize_t sent = send(Number(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent >= 0)
            bytes = bytes.subspan(static_cast<std::size_t>(sent));
        else if (errno != EINTR)
            ThrowSocketError("Could not send", errno);
    }
}

std::size_t TcpConnection::SendSome(ByteView bytes) {
    std::size_t total = 0;
    while (total < bytes.size()) {
        const ssize_t sent =
            send(Number(), bytes.data() + total, bytes.size() - total, MSG_NOSIGNAL | MSG_DONTWAIT);
        if (sent >= 0)
            total += static_cast<std::size_t>(sent);
        else if (errno == EAGAIN || errno == EWOULDBLOCK)
            break;
        else if (errno != EINTR)
            ThrowSocketError("Could not send", errno);
    }
    return total;
}

std::size_t TcpConnection::Receive(std::span<std::uint8_t> buffer, std::optional<TimePoint> deadline) {
    if (deadline)
        WaitFor(POLLIN, *deadline);
    while (!IsClosed()) {
        const ssize_t received = recv(Number(), buffer.data(), buffer.size(), 0);
        if (received >= 0)
            return static_cast<std::size_t>(received);
        // The other side has closed the connection before it had read everything.
        if (errno == ECONNRESET)
            return 0;
        if (errno != EINTR)
            ThrowSocketError("Could not receive", errno);
    }
    return 0;
}

void TcpConnection::WaitFor(short events, TimePoint deadline) const {
    using std::chrono::milliseconds;
    pollfd wait = {Number(), events, 0};
    while (true) {
        const auto left = std::chrono::ceil<milliseconds>(deadline - std::chrono::steady_clock::now());
        const int ready = poll(&wait, 1, static_cast<int>(std::max(left, milliseconds(0)).count()));
        if (ready > 0)
            return;
        if (ready == 0)
            throw IoError("The other side did not answer in time");
        if (errno != EINTR)
            ThrowSocketError("Could not wait for the other side", errno);
    }
}

}
