#pragma once

#include "animation/Animator.h"
#include "engine/values/Random.h"

namespace Quenlow::Zimbary {

// Sets an animator's parameter to a random number whenever the state begins, so that the next state can
// depend on it.
class RandomState final : public Engine::StateBehaviour {
public:
    std::string parameterName;
    int randomMin = 0;
    // The upper limit, exclusive.
    int randomMax = 5;

    void OnStateEntered(Engine::Animator& animator, const Engine::AnimatorStateInfo&) override {
        animator.SetInt(
            Engine::Animator::Hash(parameterName), Engine::Random::Shared().Range(randomMin, randomMax));
    }
};

}
