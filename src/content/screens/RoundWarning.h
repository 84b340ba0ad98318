#pragma once

#include "engine/ui/Widgets.h"

namespace Content {

// Adds a warning to a screen from which players leave for another world: their round or shift ends then. It
// is shown only to those who are on one when the screen opens.
Engine::UiText& AddRoundWarning(Engine::SceneNode& parent);

}
