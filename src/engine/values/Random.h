#pragma once

#include "engine/core/Error.h"
#include "engine/values/Math.h"

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <random>
#include <string>
#include <utility>

namespace Engine {

// Random numbers for the game's play, never for secrets. The same seed gives the same numbers.
class Random {
public:
    // Seeds itself at random.
    Random();
    explicit Random(std::uint32_t seed);

    // The generator that the game draws from, one for each thread. A test makes its numbers known by
    // `Random::Shared() = Random(1)`.
    static Random& Shared();

    // From 0 to 2147483646.
    int Next();

    // From `from` up to but not including `to`; `from` if the two are equal.
    int Range(int from, int to);

    // Both ends included.
    float Range(float from, float to);

    // From 0 to 1, both included.
    float Value();

    // A direction: a point on the sphere with radius 1.
    Vector3 OnUnitSphere();
    Vector3 InsideUnitSphere();
    Vector2 InsideUnitCircle();

    Quaternion Rotation();

    // One of the elements, which must not be none at all.
    template <class Range>
    auto& Pick(Range& elements) {
        const auto count = static_cast<int>(std::size(elements));
        if (count == 0)
            throw ArgumentError("elements", "There is nothing to pick from.");
        return *std::next(std::begin(elements), this->Range(0, count));
    }

    template <class List>
    void Shuffle(List& elements) {
        for (auto left = static_cast<int>(std::size(elements)); left > 1; left--)
            std::swap(elements[static_cast<std::size_t>(left - 1)],
                elements[static_cast<std::size_t>(Range(0, left))]);
    }

private:
    std::mt19937 _numbers;
};

// A new globally unique identifier, as "0f8fad5b-d9cb-469f-a165-70867728950e". No seed makes it repeat.
std::string NewGuid();

}
