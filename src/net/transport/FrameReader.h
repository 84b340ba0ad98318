#pragma once

#include "engine/net/TcpConnection.h"
#include "net/transport/BigEndian.h"

#include <memory>
#include <optional>

namespace Gravelwing {

// Splits the stream of a connection into message bodies. It reads ahead in large blocks, so nothing else may
// read from the connection.
class FrameReader {
public:
    // In bytes.
    static constexpr int MaximumBodyLength = 16 << 20;

    explicit FrameReader(Engine::TcpConnection& connection);

    // Waits for the next body, which is valid until the next call. Returns an empty body if its announced
    // length is 0 or less, and none if the stream ends before or within a body. Throws IoError if the stream
    // ends within a length or the deadline passes, and FormatError if the body is too long.
    std::optional<Engine::ByteView> Next(std::optional<Engine::TcpConnection::TimePoint> deadline = {}) {
        // Fast path: most bodies have already been read together with earlier ones.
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
    // Reads until this many bytes are available. Returns false if the stream ends before.
    bool ReadAtLeast(std::size_t size, std::optional<Engine::TcpConnection::TimePoint> deadline);

    Engine::TcpConnection& _connection;
    std::size_t _capacity;
    std::unique_ptr<std::uint8_t[]> _buffer;
    // The range of bytes that were read but not yet returned.
    std::size_t _begin = 0;
    std::size_t _end = 0;
};

}
