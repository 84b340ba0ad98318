#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Routine.h"
#include "engine/ui/Tween.h"

namespace Quenlow::Zimbary::Gameplay::Loading {

// Goes on covering the world after the loading screen until the player's avatar wears its own clothes. Then
// it fades, and a chime says welcome.
class ArrivalCover final : public Engine::Component {
public:
    Engine::Handle<Engine::FadeTween> _fade;

    // Whether the present local player has been welcomed.
    static bool HasPlayerArrived();

    // Ends when the world can be seen: at once for whoever has arrived before.
    Engine::Routine Lift();

private:
    // In seconds of real time.
    static constexpr double LongestWait = 5;
};

}
