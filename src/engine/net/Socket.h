#pragma once

#include <atomic>

namespace Engine {

// An open socket of the system. Any thread may close it: calls of other threads that wait for it then return.
// Its number stays taken until this object goes, so that nobody reads from a socket that came after it.
class Socket {
public:
    Socket(int family, int type);
    ~Socket();
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;

    void Close();

    bool IsClosed() const { return _isClosed; }

protected:
    int Number() const { return _number; }

private:
    const int _number;
    std::atomic<bool> _isClosed = false;
};

// An IoError with what was tried and the system's own words for why it failed.
[[noreturn]] void ThrowSocketError(const char* what, int error);

}
