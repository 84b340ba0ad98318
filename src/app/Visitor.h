#pragma once

#include "engine/scene/SceneNode.h"

// Plays the game by itself, with mouse and keyboard: finds the way into the world as the screens come, and
// walks about there.
class Visitor final : public Engine::Counted {
public:
    // Ends when he is in the world; fails if he does not get there in time.
    Engine::Task<> Enter();
    // The same, and he has a look around there.
    Engine::Task<> Visit();

    // Whether the next frame is worth a picture.
    bool TakesPicture() { return std::exchange(_takesPicture, false); }

private:
    Engine::Task<> Press(Engine::Handle<Engine::SceneNode> node);
    Engine::Task<> WalkAbout();
    Engine::Task<> LookAround();

    bool _takesPicture = false;
};
