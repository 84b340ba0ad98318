#pragma once

#include "engine/scene/SceneNode.h"

namespace Content::Dressing {

// A lit stage on which an avatar stands, with a camera for each part of it.
void BuildStage(Engine::SceneNode& root);

}
