#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary {

// For trying out a scene: U brings the player to one of some places, Z puts the view behind him.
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
