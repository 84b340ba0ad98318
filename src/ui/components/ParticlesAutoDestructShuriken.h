#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Art::UI::Components::Particles {

// Takes its object away once the particles on it and below it have gone.
class ParticlesAutoDestructShuriken final : public Engine::Component {
public:
    // Switches the object off instead of destroying it.
    bool OnlyDeactivate = false;

    void OnEnabled() override { StartRoutine(CheckIfAlive()); }

private:
    Engine::Routine CheckIfAlive();
};

}
