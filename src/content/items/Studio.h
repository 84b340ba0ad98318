#pragma once

#include "engine/graphics/Camera.h"

namespace Content {

// What cameras of studios see, and nobody else's.
inline constexpr int StudioLayer = 14;

inline constexpr float StudioFieldOfView = 20;

// How far such a camera stands from something of this height that is to fill its picture.
inline float StudioDistance(float height) {
    return height / 2 / std::tan(StudioFieldOfView / 2 * Engine::DegreesToRadians);
}

// A camera for pictures with nothing behind them, and below it the light for them. Both are off.
Engine::Camera& AddStudioCamera(Engine::SceneNode& parent, std::string name);

}
