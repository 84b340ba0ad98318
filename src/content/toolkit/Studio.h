#pragma once

#include "engine/graphics/Camera.h"

namespace Content {

// The layer of things in studios. Only the studios' cameras render it.
inline constexpr int StudioLayer = 14;

inline constexpr float StudioFieldOfView = 20;

// The distance from which something of this height fills a studio camera's picture.
inline float StudioDistance(float height) {
    return height / 2 / std::tan(StudioFieldOfView / 2 * Engine::DegreesToRadians);
}

// Adds a camera for pictures with a transparent background, and the light for them as its child. Both are
// switched off.
Engine::Camera& AddStudioCamera(Engine::SceneNode& parent, std::string name);

}
