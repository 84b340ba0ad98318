#pragma once

#include "engine/core/Error.h"
#include "engine/values/Bytes.h"

#include <algorithm>
#include <array>
#include <bit>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Writes and reads 32-bit numbers of frequent small records, directly in the record's memory. Numbers are
// written in big-endian order.
class NonAllocatingBigEndianConverter {
public:
    NonAllocatingBigEndianConverter() = delete;

    // Writes a number at an index. Throws, and writes nothing, if fewer than four bytes are left there.
    // Otherwise returns true.
    static bool TryWriteBytes(float value, std::span<std::uint8_t> destination, int destinationIndex) {
        return TryWriteBytes(std::bit_cast<std::int32_t>(value), destination, destinationIndex);
    }

    static bool TryWriteBytes(std::int32_t value, std::span<std::uint8_t> destination, int destinationIndex) {
        const auto index = static_cast<std::size_t>(destinationIndex);
        if (destinationIndex < 0 || index > destination.size() || destination.size() - index < sizeof value)
            throw Engine::ArgumentOutOfRangeError("destinationIndex");
        std::ranges::copy(
            InOrder(std::bit_cast<Raw>(value), std::endian::big), destination.begin() + destinationIndex);
        return true;
    }

    // Reads a number and removes it from the start of the stream. Throws FormatError if the stream is too
    // short.
    static float ReadFloat(Engine::ByteView& stream, std::endian order = std::endian::big) {
        return std::bit_cast<float>(ReadInt(stream, order));
    }

    static std::int32_t ReadInt(Engine::ByteView& stream, std::endian order = std::endian::big) {
        Raw bytes = {};
        const Engine::ByteView taken = stream.first(std::min(stream.size(), bytes.size()));
        stream = stream.subspan(taken.size());
        if (taken.size() < bytes.size())
            throw Engine::FormatError("Unable to read beyond the end of the stream.");
        std::ranges::copy(taken, bytes.begin());
        return std::bit_cast<std::int32_t>(InOrder(bytes, order));
    }

private:
    using Raw = std::array<std::uint8_t, 4>;

    // Converts between the machine's byte order and the given one.
    static Raw InOrder(Raw bytes, std::endian order) {
        if (order != std::endian::native)
            std::ranges::reverse(bytes);
        return bytes;
    }
};

}
