#pragma once

#include "engine/core/Clock.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Tools {

// Rotates its object about the z axis. The angle depends only on the time, so objects with the same speed
// rotate alike.
class Spinning : public Engine::Component {
public:
    // Degrees per second.
    float speed = 300;

    void OnFrame() override {
        const double angle = std::fmod(Engine::Clock::Time() * speed, 360.0);
        Transform().SetEuler({0, 0, static_cast<float>(angle)});
    }
};

}
