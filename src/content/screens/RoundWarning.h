#pragma once

#include "engine/ui/Widgets.h"

namespace Content {

// Adds a text to a screen from which one leaves for another world: that one's round or shift ends then. It is
// shown only to players who are on one when the screen opens.
Engine::UiText& AddRoundWarning(Engine::SceneNode& parent);

}
