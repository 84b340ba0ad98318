#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// A tool that writes the items' icons to files. It needs nothing of the game's start.
void BuildThumbnails(Engine::Scene& scene);

}
