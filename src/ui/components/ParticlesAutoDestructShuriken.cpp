#include "ui/components/ParticlesAutoDestructShuriken.h"

#include "engine/graphics/ParticleSystem.h"

namespace Quenlow::Zimbary::Art::UI::Components::Particles {

using namespace Engine;

Routine ParticlesAutoDestructShuriken::CheckIfAlive() {
    constexpr double SecondsBetweenChecks = 0.5;
    const Handle<ParticleSystem> particles = Get<ParticleSystem>();
    if (!particles)
        co_return;
    do {
        co_await Delay(SecondsBetweenChecks);
    } while (particles->IsAlive());
    if (OnlyDeactivate)
        Node().SetActive(false);
    else
        Destroy(Node());
}

}
