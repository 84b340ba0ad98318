#pragma once

#include "avatar/view/InteractionProgressBar.h"

namespace Content::Avatar {

// Adds the bar over a person's head that shows how long something still takes. A tap on it breaks that off.
Quenlow::Zimbary::Gameplay::ActivitySystem::InteractionProgressBar& AddProgressBar(Engine::SceneNode& view);

}
