#pragma once

#include <initializer_list>
#include <vector>

namespace Engine {

// An authored curve: a value over time, interpolated smoothly between keys. Before the first key and after
// the last one it keeps their values; without keys it is 0 everywhere.
class Curve {
public:
    struct Key {
        float Time = 0;
        float Value = 0;
        // Slopes before and after the key. If a slope at either end of a segment is infinite, the value is
        // constant there and jumps at the next key.
        float InTangent = 0;
        float OutTangent = 0;

        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    // The keys may come in any order.
    Curve(std::initializer_list<Key> keys);
    explicit Curve(const std::vector<Key>& keys);

    static Curve Constant(float value);
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);

    float Evaluate(float time) const;

    const std::vector<Key>& Keys() const { return _keys; }

    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> _keys;
};

}
