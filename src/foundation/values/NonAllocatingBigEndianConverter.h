#pragma once

#include "engine/core/Error.h"
#include "engine/values/Bytes.h"

#include <algorithm>
#include <array>
#include <bit>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Numbers of 32 bits to and from the small records that travel many times a second: written with the most
// significant byte first, straight into the record.
class NonAllocatingBigEndianConverter {
public:
    NonAllocatingBigEndianConverter() = delete;

    // Writes at an index that has four bytes left; else it fails and writes nothing. Returns true.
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

    // Takes a number off the front of the bytes; fails if they end before it does.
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

    // From the machine's order to this one, or back.
    static Raw InOrder(Raw bytes, std::endian order) {
        if (order != std::endian::native)
            std::ranges::reverse(bytes);
        return bytes;
    }
};

}
