#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Routine.h"
#include "engine/ui/Tween.h"

namespace Quenlow::Zimbary::Gameplay::Loading {

// Covers the world after the loading screen until the player's avatar wears its own clothes. Then it fades
// out with a chime.
class ArrivalCover final : public Engine::Component {
public:
    Engine::Handle<Engine::FadeTween> _fade;

    // Whether the world has already been uncovered for the current local player.
    static bool HasPlayerArrived();

    // Ends when the world is visible. Ends at once if the player has arrived before.
    Engine::Routine Lift();

private:
    // Longest time to cover the world, in seconds of real time.
    static constexpr double CoverTimeout = 5;
};

}
