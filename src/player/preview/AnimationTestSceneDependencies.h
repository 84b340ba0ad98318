#pragma once

#include "foundation/services/ServiceLocator.h"
#include "ui/input/InputManager.h"

namespace Quenlow::Zimbary {

// Registers the InputManager for a preview scene with an avatar, which runs without the game's start-up.
class AnimationTestSceneDependencies final : public Engine::Component {
public:
    // The scene's input module.
    Engine::Handle<Engine::UiInputModule> _current;

    void OnCreated() override {
        Gameplay::Utils::ServiceLocator::Add(Engine::Make<Gameplay::InputSystem::InputManager>(*_current));
    }
};

}
