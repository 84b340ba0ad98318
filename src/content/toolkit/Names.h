#pragma once

#include "engine/ui/UiText.h"

namespace Content {

// Adds a line for a player's name, or for what belongs to it. A name that does not fit ends with an ellipsis.
Engine::UiText& AddNameLabel(
    Engine::SceneNode& parent, std::string name, float size, const Engine::Color32& color);

}
