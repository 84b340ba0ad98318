#pragma once

#include "animation/BakedAnimator.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Plays the animations of a baked figure, and calls back when one has ended.
class QLVertexAnimator final : public Engine::BakedAnimator {
public:
    // The animation that plays; before the first one, the default animation, or 0 if there is none.
    int CurrentAnimationIndex() const {
        if (PlayingIndex() >= 0)
            return PlayingIndex();
        return _defaultAnimation.empty() ? 0 : IndexOf(_defaultAnimation);
    }

    using BakedAnimator::Crossfade;
    using BakedAnimator::Play;

    // The callback is called once, when an animation has ended and no other follows. A new callback replaces
    // the previous one.
    void Play(int index, Engine::Callback<void()> onAnimationFinished) {
        _onAnimationFinished = std::move(onAnimationFinished);
        Play(index);
    }

    void Crossfade(int index, Engine::Callback<void()> onAnimationFinished) {
        _onAnimationFinished = std::move(onAnimationFinished);
        Crossfade(index);
    }

protected:
    void OnAnimationCompleted(bool stops) override {
        if (!stops)
            return;
        if (const Engine::Callback<void()> finished = std::exchange(_onAnimationFinished, {}))
            finished();
    }

private:
    Engine::Callback<void()> _onAnimationFinished;
};

}
