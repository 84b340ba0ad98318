#pragma once

#include "animation/Animator.h"
#include "engine/values/Random.h"

namespace Quenlow::Zimbary {

// Draws a number whenever the state begins, by which the animator chooses what comes next.
class RandomState final : public Engine::StateBehaviour {
public:
    std::string parameterName;
    int randomMin = 0;
    // Not drawn itself.
    int randomMax = 5;

    void OnStateEntered(Engine::Animator& animator, const Engine::AnimatorStateInfo&) override {
        animator.SetInt(
            Engine::Animator::Hash(parameterName), Engine::Random::Shared().Range(randomMin, randomMax));
    }
};

}
