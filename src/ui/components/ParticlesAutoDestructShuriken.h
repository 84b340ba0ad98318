#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Art::UI::Components::Particles {

// Destroys its object once the particles on it and below it have disappeared.
class ParticlesAutoDestructShuriken final : public Engine::Component {
public:
    // Deactivates the object instead of destroying it.
    bool OnlyDeactivate = false;

    void OnEnabled() override { StartRoutine(CheckIfAlive()); }

private:
    Engine::Routine CheckIfAlive();
};

}
