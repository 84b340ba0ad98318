#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Renders the camera once with this light as the only one, and without the world's fog and snow. The light
// itself may be disabled.
void DrawInStudio(Engine::Camera& camera, Engine::Light& light);

}
