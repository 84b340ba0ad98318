#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Builds the first scene, which shows the maker's logo.
void BuildIntro(Engine::Scene& scene);

}
