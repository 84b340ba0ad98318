#pragma once

#include "engine/values/Math.h"

#include <optional>

namespace Engine {

// A point that lags behind a target. The target is taken to move evenly between two frames, so the point
// moves the same at any frame rate, and its distance from an evenly moving target stays constant.
class TrailingPoint {
public:
    // Moves the point and returns it. `lag` is the time in seconds by which it is behind an evenly moving
    // target.
    const Vector3& Follow(const Vector3& target, float lag, float seconds) {
        if (!_target || lag <= 0) {
            _point = target;
        } else if (seconds > 0) {
            const Vector3 distance = (target - *_target) * (lag / seconds);
            _point = target - distance - (*_target - _point - distance) * std::exp(-seconds / lag);
        }
        _target = target;
        return _point;
    }

    // Makes the next call of Follow put the point on the target.
    void Reset() { _target.reset(); }

private:
    Vector3 _point;
    // The target's position at the last call of Follow.
    std::optional<Vector3> _target;
};

}
