#pragma once

#include "engine/core/Error.h"
#include "engine/values/Bytes.h"

#include <array>
#include <concepts>

namespace Gravelwing {

// Converts integers to bytes and back in big-endian order.
class BigEndianBitConverter {
public:
    BigEndianBitConverter() = delete;

    template <std::integral T>
    static std::array<std::uint8_t, sizeof(T)> GetBytes(T value) {
        std::array<std::uint8_t, sizeof(T)> bytes;
        for (std::size_t i = 0; i < sizeof(T); ++i)
            bytes[i] = static_cast<std::uint8_t>(value >> (8 * (sizeof(T) - 1 - i)));
        return bytes;
    }

    // Throws ArgumentOutOfRangeError if the index is at or beyond the end, and ArgumentError if fewer than
    // four bytes follow it.
    static std::int32_t ToInt32(Engine::ByteView source, std::size_t startIndex) {
        if (startIndex >= source.size())
            throw Engine::ArgumentOutOfRangeError("startIndex");
        return Read<std::int32_t>(source.subspan(startIndex));
    }

    static std::int16_t ToInt16(Engine::ByteView source) { return Read<std::int16_t>(source); }

    static std::uint16_t ToUInt16(Engine::ByteView source) { return Read<std::uint16_t>(source); }

    static std::uint32_t ToUInt32(Engine::ByteView source) { return Read<std::uint32_t>(source); }

    static std::int64_t ToInt64(Engine::ByteView source) { return Read<std::int64_t>(source); }

private:
    // A separate function keeps its callers small enough to be inlined.
    [[noreturn, gnu::noinline]] static void ThrowTooFewBytes() {
        throw Engine::ArgumentError("source", "There are too few bytes for the number.");
    }

    template <class T>
    static T Read(Engine::ByteView source) {
        if (source.size() < sizeof(T))
            ThrowTooFewBytes();
        std::uint64_t value = 0;
        for (std::size_t i = 0; i < sizeof(T); ++i)
            value = value << 8 | source[i];
        return static_cast<T>(value);
    }
};

// Reads numbers and bytes sequentially. Reading beyond the end throws FormatError.
class BigEndianBinaryReader {
public:
    // The bytes must outlive the reader.
    explicit BigEndianBinaryReader(Engine::ByteView bytes)
        : _remaining(bytes) {}

    std::uint8_t ReadByte() { return ReadBytes(1)[0]; }

    std::int16_t ReadInt16() { return BigEndianBitConverter::ToInt16(ReadBytes(2)); }

    std::uint16_t ReadUInt16() { return BigEndianBitConverter::ToUInt16(ReadBytes(2)); }

    std::int32_t ReadInt32() { return BigEndianBitConverter::ToInt32(ReadBytes(4), 0); }

    std::uint32_t ReadUInt32() { return BigEndianBitConverter::ToUInt32(ReadBytes(4)); }

    std::int64_t ReadInt64() { return BigEndianBitConverter::ToInt64(ReadBytes(8)); }

    // The count may come unchecked from the network: a negative or too large one throws FormatError.
    Engine::ByteView ReadBytes(std::int64_t count) {
        if (count < 0 || static_cast<std::uint64_t>(count) > _remaining.size())
            ThrowEndOfMessage();
        const Engine::ByteView bytes = _remaining.first(static_cast<std::size_t>(count));
        _remaining = _remaining.subspan(bytes.size());
        return bytes;
    }

    Engine::ByteView ReadToEnd() { return ReadBytes(static_cast<std::int64_t>(_remaining.size())); }

    std::size_t Remaining() const { return _remaining.size(); }

    // Whether at least two bytes remain; a single trailing byte is ignored.
    bool HasNext() const { return _remaining.size() > 1; }

private:
    [[noreturn, gnu::noinline]] static void ThrowEndOfMessage() {
        throw Engine::FormatError("The message ends before its fields do.");
    }

    Engine::ByteView _remaining;
};

// Writes numbers and bytes to a buffer, with memory reserved for the expected size.
class BigEndianBinaryWriter {
public:
    explicit BigEndianBinaryWriter(std::size_t capacity) { _bytes.reserve(capacity); }

    template <std::integral T>
    void Write(T value) {
        Write(Engine::ByteView(BigEndianBitConverter::GetBytes(value)));
    }

    void Write(Engine::ByteView bytes) { _bytes.insert(_bytes.end(), bytes.begin(), bytes.end()); }

    const Engine::Bytes& Written() const { return _bytes; }

    Engine::Bytes Take() { return std::move(_bytes); }

private:
    Engine::Bytes _bytes;
};

}
