#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Builds the first scene, which shows the maker's logo.
void BuildIntro(Engine::Scene& scene);

// Builds what fills the window between the logo and the first screen, while the services start.
void BuildStartUpPaper(Engine::SceneNode& root);

}
