#pragma once

#include "engine/core/Counted.h"

#include <string_view>

namespace Engine {

class Animator;

// A state of an animator as it plays.
struct AnimatorStateInfo {
    std::string_view Name;
    std::string_view Tag;
    // How often the state has played through; counts on past 1.
    float NormalizedTime = 0;
    int Layer = 0;
};

// What the game does while an animator is in a state. The controller says which states have one; each
// animator makes its own.
class StateBehaviour : public Counted {
public:
    // The blend into the state begins. Without a blend the former state has been left before.
    virtual void OnStateEntered(Animator&, const AnimatorStateInfo&) {}

    // In each frame from then on, also while the state is blended in or out.
    virtual void OnStateFrame(Animator&, const AnimatorStateInfo&) {}

    // The blend out of the state has ended.
    virtual void OnStateLeft(Animator&, const AnimatorStateInfo&) {}
};

}
