#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// The first scene: the maker's logo.
void BuildIntro(Engine::Scene& scene);

}
