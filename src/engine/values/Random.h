#pragma once

#include "engine/core/Error.h"
#include "engine/values/Math.h"

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <random>
#include <string>

namespace Engine {

// Random numbers for the game, not for secrets. The same seed gives the same numbers.
class Random {
public:
    // Uses a random seed.
    Random();
    explicit Random(std::uint32_t seed);

    // The generator that the game uses; there is one for each thread. Tests fix its numbers by
    // `Random::Shared() = Random(1)`.
    static Random& Shared();

    // From 0 to 2147483646.
    int Next();

    // From `from` up to but not including `to`; `from` if the two are equal.
    int Range(int from, int to);

    // From `from` to `to`, both included.
    float Range(float from, float to);

    // From 0 to 1, both included.
    float Value();

    // A random direction: a point on the sphere with radius 1.
    Vector3 OnUnitSphere();
    Vector2 InsideUnitCircle();

    Quaternion Rotation();

    // One of the elements. Throws ArgumentError if there are none.
    template <class Range>
    auto& Pick(Range& elements) {
        const auto count = static_cast<int>(std::size(elements));
        if (count == 0)
            throw ArgumentError("elements", "There is nothing to pick from.");
        return *std::next(std::begin(elements), this->Range(0, count));
    }

private:
    std::mt19937 _numbers;
};

// A new globally unique identifier, as "0f8fad5b-d9cb-469f-a165-70867728950e". It does not depend on a seed.
std::string NewGuid();

}
