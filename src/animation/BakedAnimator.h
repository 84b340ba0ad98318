#pragma once

#include "animation/BakedFigure.h"

#include <deque>

namespace Engine {

// Plays the animations of a baked figure. It only computes the pose's index; the shader poses the mesh.
class BakedAnimator : public Component {
public:
    using Needs = BakedMeshRenderer;

    static constexpr float DefaultCrossfadeTime = 0.15f;

    // The name of the animation that plays at the start; empty for none.
    std::string _defaultAnimation;

    // --- Figure and animations ---

    const Ref<BakedFigure>& Figure() const { return _figure; }

    // Also gives the figure's mesh, poses and materials to the renderer.
    void SetFigure(Ref<BakedFigure> figure);

    const std::vector<BakedFigure::Animation>& Animations() const;

    // The index of the first animation of this name, or -1.
    int IndexOf(std::string_view name) const;

    // The index of the present or last animation; -1 before the first.
    int PlayingIndex() const { return _playing; }

    // The position in the present animation, from 0 to 1. A looping animation starts again at 0.
    float NormalizedTime() const;

    // --- Playback; an index that does not exist is ignored ---

    // Plays an animation from its start and clears the queue.
    virtual void Play(int index);
    void Play(int index, float normalizedTime);
    // Plays an animation after the present one and all that are queued.
    void PlayQueued(int index);

    // Blends into another animation. Returns false if it does not exist.
    bool Crossfade(int index) { return StartCrossfade(index, DefaultCrossfadeTime); }

    virtual bool StartCrossfade(int index, float seconds);

    bool IsPaused() const { return _isPaused; }

    void SetPaused(bool isPaused) { _isPaused = isPaused; }

    float Speed() const { return _speed; }

    void SetSpeed(float speed) { _speed = std::max(speed, 0.0f); }

    // --- Events and followers ---

    // The object whose components receive the events of the animations; by default the animator's own.
    void SetEventReceiver(Handle<SceneNode> receiver) { _receiver = std::move(receiver); }

    // Makes an object follow a bone.
    void Expose(std::string_view bone, Handle<Engine::Transform> follower);

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

protected:
    // An animation has played through. If it stops, its last pose stays and nothing follows.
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
    void AdvanceTime(double seconds);
    // Sends the events after one time and up to another.
    void SendEvents(const BakedFigure::Animation& animation, double after, double until);
    void Show();

    Ref<BakedFigure> _figure;
    Handle<SceneNode> _receiver;
    std::vector<Follower> _followers;
    std::deque<int> _queue;
    int _playing = -1;
    // Counts the changes of the animation or figure, to notice one during a callback.
    unsigned _playCount = 0;
    // In the animation, in its own seconds.
    double _time = 0;
    // The events at time 0 have not been sent yet.
    bool _isAtStart = false;
    bool _hasStopped = false;
    bool _isPaused = false;
    float _speed = 1;
    // The pose from which the crossfade started.
    float _fadeStartPose = 0;
    // The remaining time of the crossfade, in seconds.
    float _fadeLeft = 0;
    // The whole duration of the crossfade, in seconds.
    float _fadeTime = 1;
};

}
