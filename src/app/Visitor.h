#pragma once

#include "engine/scene/SceneNode.h"

// Plays the game by itself with mouse and keyboard: goes through the screens into the world, and walks about
// there.
class Visitor final : public Engine::Counted {
public:
    // Ends when the visitor is in the world. Fails if he does not get there in time.
    Engine::Task<> Enter();
    // Enters the world and walks about there.
    Engine::Task<> Visit();

    // Whether the next frame should be saved as a picture. Asking resets the answer.
    bool TakesPicture() { return std::exchange(_takesPicture, false); }

private:
    Engine::Task<> Press(Engine::Handle<Engine::SceneNode> node);
    Engine::Task<> WalkAbout();
    Engine::Task<> WaitForScreen();

    bool _takesPicture = false;
};
