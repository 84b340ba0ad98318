#pragma once

#include "foundation/services/ServiceLocator.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary {

// Registers the one service that a scene with an avatar of its own needs, where the game has not started.
class AnimationTestSceneDependencies final : public Engine::Component {
public:
    // The scene's.
    Engine::Handle<Engine::UiInputModule> _current;

    void OnCreated() override {
        Gameplay::Utils::ServiceLocator::Add(Engine::Make<Gameplay::InputSystem::InputManager>(*_current));
    }
};

}
