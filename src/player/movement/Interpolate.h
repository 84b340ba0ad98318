#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Tools {

class Interpolate {
public:
    Interpolate() = delete;

    // A point on the uniform Catmull-Rom curve that leads from p1 to p2 within the duration; p0 and p3 are
    // the neighbouring points. Times outside the duration extrapolate the curve.
    static Engine::Vector3 CatmullRom(const Engine::Vector3& p0, const Engine::Vector3& p1,
        const Engine::Vector3& p2, const Engine::Vector3& p3, float elapsed, float duration) {
        const float t = elapsed / duration;
        const float t2 = t * t;
        const float t3 = t2 * t;
        return p0 * (-0.5f * t + t2 - 0.5f * t3) + p1 * (1 - 2.5f * t2 + 1.5f * t3) +
               p2 * (0.5f * t + 2 * t2 - 1.5f * t3) + p3 * (-0.5f * t2 + 0.5f * t3);
    }
};

}
