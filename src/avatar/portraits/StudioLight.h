#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Has the camera draw one picture as if this light were the only one: neither the world's sun nor its fog nor
// its snow is to be seen in it. The light itself may be off.
void DrawInStudio(Engine::Camera& camera, Engine::Light& light);

}
