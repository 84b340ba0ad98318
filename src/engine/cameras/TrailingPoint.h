#pragma once

#include "engine/values/Math.h"

#include <optional>

namespace Engine {

// A point that follows a target and lags behind it. Between two frames the target is taken to move evenly, so
// the way of the point is the same at any frame rate, and a target that moves evenly never trembles against
// it.
class TrailingPoint {
public:
    // Where the point is by now. `lag` tells how many seconds it is behind a target that moves evenly.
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

    // It is at the target next time.
    void Reset() { _target.reset(); }

private:
    Vector3 _point;
    // Where it was last time.
    std::optional<Vector3> _target;
};

}
