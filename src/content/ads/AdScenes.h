#pragma once

#include "engine/scene/Scene.h"

namespace Content {

// Preview scenes that drive the ads library by buttons: with the local ad network, and without any.
void BuildAdsScene(Engine::Scene& scene);
void BuildNoAdsScene(Engine::Scene& scene);

}
