#pragma once

#include "engine/ui/UiText.h"

namespace Content {

// A line for a player's name, or for what belongs to it. Nothing in it is a tag, and what does not fit
// ends with dots.
Engine::UiText& AddName(
    Engine::SceneNode& parent, std::string name, float size, const Engine::Color32& color);

}
