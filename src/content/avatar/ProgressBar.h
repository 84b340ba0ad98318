#pragma once

#include "avatar/view/InteractionProgressBar.h"

namespace Content::Avatar {

// Adds the bar over a person's head that shows the progress of what he is doing. A tap on it cancels that.
Quenlow::Zimbary::Gameplay::ActivitySystem::InteractionProgressBar& AddProgressBar(Engine::SceneNode& view);

}
