#pragma once

#include "engine/ui/UiText.h"

namespace Content {

// Keeps a text on one line. If it does not fit, it ends with an ellipsis.
void KeepOnOneLine(Engine::TextBlock& text);

// Adds a line for a player's name, or for what belongs to it. A long name gets smaller letters, and one that
// still doesn't fit ends with an ellipsis.
Engine::UiText& AddNameLabel(
    Engine::SceneNode& parent, std::string name, float size, const Engine::Color32& color);

}
