#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Puts one mesh in place of all shapes that AddShape has put directly below a thing: it is drawn at once, and
// together with all others of its kind.
void JoinShapes(Engine::SceneNode& thing);

}
