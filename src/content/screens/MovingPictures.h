#pragma once

#include "engine/graphics/VideoClip.h"
#include "services/crossapp/CrossAppVideoController.h"

namespace Content {

// Adds a player for clips to a picture. The picture is visible until a clip plays.
Quenlow::Zimbary::Gameplay::CrossApp::CrossAppVideoController& AddMovingPicture(Engine::UiImage& picture);

// Adds a small banner for another game in the lower right corner. A click opens the game, or its store page
// if it is not installed.
void AddGameBanner(Engine::SceneNode& screen);

}
