#pragma once

#include "animation/BakedAnimator.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Plays a baked figure and tells when it is done.
class QLVertexAnimator final : public Engine::BakedAnimator {
public:
    // The one that plays; before the first, the default one, or 0 if there is none.
    int CurrentAnimationIndex() const {
        if (PlayingIndex() >= 0)
            return PlayingIndex();
        return _defaultAnimation.empty() ? 0 : IndexOf(_defaultAnimation);
    }

    using BakedAnimator::Crossfade;
    using BakedAnimator::Play;

    // The callback comes once, when an animation has been played to its end and nothing follows. Only the
    // latest one counts.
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
