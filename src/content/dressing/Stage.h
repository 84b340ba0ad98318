#pragma once

#include "engine/scene/SceneNode.h"

namespace Content::Dressing {

// Builds a lit stage with an avatar and a camera for each part of the body. The avatar appears in the middle
// of the screen's FigureArea.
void BuildStage(Engine::SceneNode& root);

// Builds the same stage with the full-body camera active.
void BuildFullBodyStage(Engine::SceneNode& root);

}
