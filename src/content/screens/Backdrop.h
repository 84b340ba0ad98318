#pragma once

#include "engine/ui/UiImage.h"

namespace Content {

// Covers the object with a view of the town from its hills, for screens that have no world behind them.
void AddBackdrop(Engine::SceneNode& screen);

// A part of the same view, as a picture to look at.
Engine::UiImage& AddTownPicture(Engine::SceneNode& parent, std::string name);

}
