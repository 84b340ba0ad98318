#pragma once

#include "engine/core/Clock.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Tools {

// Turns its object about the z axis, at an angle that follows from the time alone: all of one speed turn
// alike.
class Spinning : public Engine::Component {
public:
    // In degrees a second.
    float speed = 300;

    void OnFrame() override {
        const double angle = std::fmod(Engine::Clock::Time() * speed, 360.0);
        Transform().SetEuler({0, 0, static_cast<float>(angle)});
    }
};

}
