#pragma once

#include "engine/ui/UiImage.h"

namespace Content {

// Covers the object with a view of the town from its hills, for screens that have no world behind them.
void AddBackdrop(Engine::SceneNode& screen);

// The same with a card beside the town: what is added to it goes below the title.
Engine::SceneNode& AddTownCard(Engine::SceneNode& screen, std::string title, std::string text);

// A part of the same view, as a picture to look at.
Engine::UiImage& AddTownPicture(Engine::SceneNode& parent, std::string name);

}
