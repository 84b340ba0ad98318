#pragma once

#include "animation/BakedFigure.h"

#include <deque>

namespace Engine {

// Plays the animations of a baked figure. It only keeps the time: the shader does the rest.
class BakedAnimator : public Component {
public:
    using Needs = BakedMeshRenderer;

    static constexpr float DefaultCrossfadeTime = 0.15f;

    // The animation that plays from the start, by its name; empty for none.
    std::string _defaultAnimation;

    // --- What it plays ---

    const Ref<BakedFigure>& Figure() const { return _figure; }

    // Shows it, too.
    void SetFigure(Ref<BakedFigure> figure);

    const std::vector<BakedFigure::Animation>& Animations() const;

    // The first one of this name, or -1.
    int IndexOf(std::string_view name) const;

    // The one that plays, or that has ended last; -1 before the first.
    int PlayingIndex() const { return _playing; }

    // How often that has been played through.
    float NormalizedTime() const;

    // --- Playing; an index that does not exist does nothing ---

    // From its start, and in place of all that were to follow.
    virtual void Play(int index);
    void Play(int index, float normalizedTime);
    // Once the one that plays has been played through, and those that were queued before.
    void PlayQueued(int index);

    // Goes over to another one, by and by. False if there is none.
    bool Crossfade(int index) { return StartCrossfade(index, DefaultCrossfadeTime); }

    virtual bool StartCrossfade(int index, float seconds);

    bool IsPaused() const { return _isPaused; }

    void SetPaused(bool isPaused) { _isPaused = isPaused; }

    float Speed() const { return _speed; }

    void SetSpeed(float speed) { _speed = std::max(speed, 0.0f); }

    // --- Around it ---

    // Whose components get the events of the animations; its own object's unless it is set.
    void SetEventReceiver(Handle<SceneNode> receiver) { _receiver = std::move(receiver); }

    // Keeps an object where a bone is.
    void Expose(std::string_view bone, Handle<Engine::Transform> follower);

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

protected:
    // The animation has been played through. If it stops, it stays as it is at its end, and nothing follows.
    virtual void OnAnimationCompleted(bool stops) { (void)stops; }

private:
    friend class FigureLoop;

    struct Follower {
        std::string Bone;
        Handle<Engine::Transform> Object;
    };

    const BakedFigure::Animation& Playing() const;
    float PlayingPose() const;
    void Advance(float seconds);
    void Move(double seconds);
    // Those after one moment until another.
    void SendEvents(const BakedFigure::Animation& animation, double after, double until);
    void Show();

    Ref<BakedFigure> _figure;
    Handle<SceneNode> _receiver;
    std::vector<Follower> _followers;
    std::deque<int> _queue;
    int _playing = -1;
    // Grows whenever something else plays.
    unsigned _plays = 0;
    // Within the animation, in its own seconds.
    double _time = 0;
    // Events at the very start are still to come.
    bool _isAtStart = false;
    bool _hasStopped = false;
    bool _isPaused = false;
    float _speed = 1;
    // What it goes over from, and how long that takes.
    float _formerPose = 0;
    float _fadeLeft = 0;
    float _fadeTime = 1;
};

}
