#pragma once

#include "engine/net/TcpConnection.h"
#include "net/transport/BigEndian.h"

#include <memory>
#include <optional>

namespace Gravelwing {

// Cuts what a server sends into message bodies. It reads ahead in large blocks, so it must be the only one
// who reads from the connection.
class FrameReader {
public:
    // The longest body that is believed to be one.
    static constexpr int LongestBody = 16 << 20;

    explicit FrameReader(Engine::TcpConnection& connection);

    // Waits for the next body, which stays until the next call. Empty if its length is said to be zero or
    // less; none if the stream ends before the body does. A stream that ends inside a length is an IoError,
    // and a body longer than the longest is a FormatError, as is waiting beyond the deadline an IoError.
    std::optional<Engine::ByteView> Next(std::optional<Engine::TcpConnection::TimePoint> deadline = {}) {
        // Most bodies are there already, together with those before them.
        if (_end - _begin > 4) {
            const int length = BigEndianBitConverter::ToInt32({&_buffer[_begin], 4}, 0);
            const auto size = static_cast<std::size_t>(length);
            if (length > 0 && size <= _end - _begin - 4) {
                _begin += 4 + size;
                return Engine::ByteView(&_buffer[_begin - size], size);
            }
        }
        return ReadNext(deadline);
    }

private:
    std::optional<Engine::ByteView> ReadNext(std::optional<Engine::TcpConnection::TimePoint> deadline);
    // Reads until so many bytes are there; says whether the stream went on for that long.
    bool Fill(std::size_t size, std::optional<Engine::TcpConnection::TimePoint> deadline);

    Engine::TcpConnection& _connection;
    std::size_t _capacity;
    std::unique_ptr<std::uint8_t[]> _buffer;
    // What has been read and not yet been given out.
    std::size_t _begin = 0;
    std::size_t _end = 0;
};

}
