#include "net/transport/FrameReader.h"

#include <cstring>

namespace Gravelwing {

namespace {

constexpr std::size_t BlockSize = 256 << 10;

}

FrameReader::FrameReader(Engine::TcpConnection& connection)
    : _connection(connection)
    , _capacity(BlockSize)
    , _buffer(std::make_unique_for_overwrite<std::uint8_t[]>(BlockSize)) {}

std::optional<Engine::ByteView> FrameReader::ReadNext(
    std::optional<Engine::TcpConnection::TimePoint> deadline) {
    if (!ReadAtLeast(4, deadline)) {
        if (_begin == _end)
            return {};
        throw Engine::IoError("The connection ended inside the length of a message.");
    }
    const int length = BigEndianBitConverter::ToInt32({&_buffer[_begin], 4}, 0);
    _begin += 4;
    if (length <= 0)
        return Engine::ByteView();
    if (length > MaximumBodyLength)
        throw Engine::FormatError("A message of " + std::to_string(length) + " bytes is too long to be one.");
    const auto size = static_cast<std::size_t>(length);
    if (!ReadAtLeast(size, deadline))
        return {};
    _begin += size;
    return Engine::ByteView(&_buffer[_begin - size], size);
}

bool FrameReader::ReadAtLeast(std::size_t size, std::optional<Engine::TcpConnection::TimePoint> deadline) {
    if (_end - _begin >= size)
        return true;
    if (_capacity - _begin < size) {
        // Moves the incomplete message to the front of the buffer, or to a larger one.
        std::unique_ptr<std::uint8_t[]> larger;
        if (_capacity < size) {
            _capacity = size;
            larger = std::make_unique_for_overwrite<std::uint8_t[]>(size);
        }
        std::memmove(larger ? larger.get() : _buffer.get(), &_buffer[_begin], _end - _begin);
        if (larger)
            _buffer = std::move(larger);
        _end -= _begin;
        _begin = 0;
    }
    while (_end - _begin < size) {
        const std::size_t received = _connection.Receive({&_buffer[_end], _capacity - _end}, deadline);
        if (received == 0)
            return false;
        _end += received;
    }
    return true;
}

}
