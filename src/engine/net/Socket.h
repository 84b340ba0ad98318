#pragma once

#include <atomic>

namespace Engine {

// An open socket of the system. Any thread may close it; calls of other threads that wait for it then return.
// Its file descriptor stays open until this object is destroyed, so that no thread can read from a newer
// socket with the same number.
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

// Throws an IoError that names the task and the system's reason for the failure.
[[noreturn]] void ThrowSocketError(const char* what, int error);

}
