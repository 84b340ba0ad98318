/*
 * Draws numbers, directions and rotations from one Mersenne Twister per object. The float Range,
 * the sphere and the circle build on Value, so the order of calls decides what each gets from a
 * seed. NewGuid stands apart and reads the random device.
 */
#include "engine/values/Random.h"

#include <array>
#include <fmt/format.h>
#include <limits>

namespace Engine {

Random::Random()
    : Random(std::random_device()()) {}

Random::Random(std::uint32_t seed)
    : _numbers(seed) {}

Random& Random::Shared() {
    thread_local Random random;
    return random;
}

int Random::Next() {
    return Range(0, std::numeric_limits<int>::max());
}

int Random::Range(int from, int to) {
    if (to < from)
        throw ArgumentOutOfRangeError("to");
    // The distribution includes both ends, hence `to - 1`. Equal limits would give it an empty
    // interval, so they bypass it.
    return from == to ? from : std::uniform_int_distribution(from, to - 1)(_numbers);
}

float Random::Range(float from, float to) {
    return Lerp(from, to, Value());
}

float Random::Value() {
    // The number of steps between 0 and 1 that a float can distinguish.
    constexpr std::uint32_t steps = (1u << 24) - 1;
    return static_cast<float>(_numbers() & steps) / static_cast<float>(steps);
}

Vector3 Random::OnUnitSphere() {
    const float z = Range(-1.0f, 1.0f);
    const float angle = Range(0.0f, 2 * std::numbers::pi_v<float>);
    // Equal slices of height have equal area on a sphere, so an even z gives evenly spread points.
    const float radius = std::sqrt(1 - z * z);
    return {radius * std::cos(angle), radius * std::sin(angle), z};
}

Vector2 Random::InsideUnitCircle() {
    const float angle = Range(0.0f, 2 * std::numbers::pi_v<float>);
    // Area grows with the square of the radius; the root leaves a quarter of the points within
    // radius 0.5.
    return Vector2(std::cos(angle), std::sin(angle)) * std::sqrt(Value());
}

Quaternion Random::Rotation() {
    // A point on the four-dimensional sphere.
    std::normal_distribution<float> part;
    // Separate declarations fix the order of the draws, which arguments of one call would not.
    const float w = part(_numbers), x = part(_numbers), y = part(_numbers), z = part(_numbers);
    return Normalized(Quaternion(w, x, y, z));
}

std::string NewGuid() {
    std::random_device device;
    std::array<std::uint32_t, 4> bits = {device(), device(), device(), device()};
    // These bits mark the identifier as a random one.
    bits[1] = (bits[1] & 0xFFFF0FFF) | 0x00004000;
    bits[2] = (bits[2] & 0x3FFFFFFF) | 0x80000000;
    return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:04x}{:08x}", bits[0], bits[1] >> 16, bits[1] & 0xFFFF,
        bits[2] >> 16, bits[2] & 0xFFFF, bits[3]);
}

}
