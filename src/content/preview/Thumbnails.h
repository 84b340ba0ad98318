#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A tool scene that renders the items' icons to files. It runs without the game's start-up.
void BuildThumbnails(Engine::Scene& scene);

}
