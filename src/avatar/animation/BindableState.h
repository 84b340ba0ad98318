#pragma once

#include "animation/Animator.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// A state that is written into the parameters of all bound animators.
class BindableState {
public:
    // Binds an animator. It receives the state with the next change, not at once.
    void Bind(Engine::Animator& animator) {
        Unbind(animator);
        _bindedAnimators.emplace_back(animator);
    }

    void Unbind(const Engine::Animator& animator) {
        std::erase_if(
            _bindedAnimators, [&](const auto& bound) { return !bound || bound.Get() == &animator; });
    }

protected:
    template <class F>
    void ForEach(const F& update) const {
        for (const Engine::Handle<Engine::Animator>& animator : _bindedAnimators) {
            if (animator)
                update(*animator);
        }
    }

private:
    std::vector<Engine::Handle<Engine::Animator>> _bindedAnimators;
};

class DeathAnimationState final : public BindableState {
public:
    void SetDead(bool isDead) const {
        ForEach([isDead](Engine::Animator& animator) { animator.SetBool(DEATH_PARAMETER, isDead); });
    }

private:
    static constexpr int DEATH_PARAMETER = Engine::Animator::Hash("Dead");
};

}
