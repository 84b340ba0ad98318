#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Try the ads library by buttons: on the local network, and without any.
void BuildAdsScene(Engine::Scene& scene);
void BuildNoAdsScene(Engine::Scene& scene);

}
