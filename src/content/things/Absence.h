#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Takes things away from the square for as long as this component's own scene is loaded.
class Absence final : public Engine::Component {
public:
    // The names of the things.
    std::vector<std::string> _names;

    void OnStarted() override;
    void OnDestroyed() override;

private:
    std::vector<Engine::Handle<Engine::SceneNode>> _absent;
};

}
