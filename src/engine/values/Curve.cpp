/*
 * Keeps the keys sorted by time, an order which the constructors set up and the binary search in
 * Evaluate relies on to find the segment around a time.
 */
#include "engine/values/Curve.h"

#include <algorithm>
#include <cmath>

namespace Engine {

Curve::Curve(std::initializer_list<Key> keys)
    : Curve(std::vector<Key>(keys)) {}

Curve::Curve(const std::vector<Key>& keys) {
    // Keys at the same time make a jump and must keep their order.
    for (const Key& key : keys)
        _keys.insert(std::ranges::upper_bound(_keys, key.Time, {}, &Key::Time), key);
}

Curve Curve::Constant(float value) {
    return {{0, value}};
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    if (startTime == endTime)
        return Constant(startValue);
    const float slope = (endValue - startValue) / (endTime - startTime);
    // With both slopes equal to that of the straight line, the cubic terms cancel out and the
    // segment is linear.
    return {{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}};
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return {{startTime, startValue}, {endTime, endValue}};
}

float Curve::Evaluate(float time) const {
    if (_keys.empty())
        return 0;
    // This finds the first key strictly after the time. At a jump the last key with that time
    // therefore counts, and the segment that follows has a length above zero.
    const auto next = std::ranges::upper_bound(_keys, time, {}, &Key::Time);
    if (next == _keys.begin())
        return next->Value;
    const Key& from = *std::prev(next);
    if (next == _keys.end())
        return from.Value;
    const Key& to = *next;
    // This must come before the formula, where zero times infinity would give NaN.
    if (std::isinf(from.OutTangent) || std::isinf(to.InTangent))
        return from.Value;

    // A cubic Hermite segment.
    const float length = to.Time - from.Time;
    const float t = (time - from.Time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * length * from.OutTangent +
           (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * length * to.InTangent;
}

}
