#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds what somebody with a weapon in his hand sees, which is off: where he aims, how well he is, and what
// else he could take. Blows show in any case.
Engine::SceneNode& AddWeaponDisplay(Engine::SceneNode& layout);

}
