#pragma once

#include "engine/core/Counted.h"

#include <string_view>

namespace Engine {

class Animator;

// A state that an animator plays.
struct AnimatorStateInfo {
    std::string_view Name;
    std::string_view Tag;
    // How many times the state has played through; it exceeds 1 in later loops.
    float NormalizedTime = 0;
    int Layer = 0;
};

// Game code that runs while an animator is in a state. The controller defines which states have behaviours;
// each animator creates its own instances.
class StateBehaviour : public Counted {
public:
    // The transition into the state begins. Without a blend, the previous state has already been left.
    virtual void OnStateEntered(Animator&, const AnimatorStateInfo&) {}

    // Called in each frame from then on, also during blends into and out of the state.
    virtual void OnStateFrame(Animator&, const AnimatorStateInfo&) {}

    // The transition out of the state has ended.
    virtual void OnStateLeft(Animator&, const AnimatorStateInfo&) {}
};

}
