#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary {

// For test scenes: U teleports the player to a random spawn point, Z turns the camera behind him.
class SpawnTester final : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Transform>> spawnPoint;

    void OnFrame() override;

private:
    // A key, and whether it was held in the last frame.
    struct Key {
        std::string_view Path;
        bool IsHeld = false;

        bool HasGoneDown();
    };

    Key _teleport{"<Keyboard>/u"};
    Key _recenter{"<Keyboard>/z"};
};

}
