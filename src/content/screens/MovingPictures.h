#pragma once

#include "engine/graphics/VideoClip.h"
#include "services/crossapp/CrossAppVideoController.h"

namespace Content {

// Plays clips over a picture, which is seen until one plays.
Quenlow::Zimbary::Gameplay::CrossApp::CrossAppVideoController& AddMovingPicture(Engine::UiImage& picture);

// A small banner for another game, at the lower right. A click opens the game, or its page in the store.
void AddGameBanner(Engine::SceneNode& screen);

}
