#pragma once

#include "engine/graphics/Camera.h"

namespace Content::Avatar {

// The scale of the texts and bars over a person's head. They shrink when the camera is close, so that they
// never cover the view.
inline float ScaleOverHead(const Engine::Vector3& place, const Engine::Camera& camera) {
    constexpr float FullSizeDistance = 5;
    return std::clamp(Engine::Distance(camera.Transform().Position(), place) / FullSizeDistance, 0.1f, 1.0f);
}

}
