#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/scene/SceneNode.h"

namespace Content {

// Replaces all direct children that AddShape made by a single mesh. So the thing takes one draw call, and
// equal things are drawn together.
void JoinShapes(Engine::SceneNode& thing);

// Prepares simpler versions of the mesh of a small thing, for the distance and for shadows. It is shown at
// this scale.
void PrepareStandIns(const Engine::Ref<Engine::Mesh>& mesh, float scale = 1);

}
