#pragma once

#include "avatar/meshes/QLVertexAnimator.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

// Plays the clips of a QLVertexAnimator. T enumerates the clips in the animator's order. A base clip goes on
// until another clip is requested. Any other clip plays once, and then the base clip returns.
template <class T>
class ShaderMeshAnimatorController : public Engine::Component {
public:
    Engine::Handle<Avatar::QLVertexAnimator> _shaderMeshAnimator;

    // Gives the animator its figure, which may come long after the first clip was requested.
    void SetFigure(Engine::Ref<Engine::BakedFigure> figure) {
        _shaderMeshAnimator->SetFigure(std::move(figure));
        SetBaseAnimation();
    }

    // Sets the object whose components receive the events of the clips.
    void SetupReceiver(Engine::Handle<Engine::SceneNode> receiverObject) {
        _shaderMeshAnimator->SetEventReceiver(std::move(receiverObject));
    }

    // Plays the clip at once, from a moment between its start at 0 and its end at 1.
    void PlayClip(T clip, float normalizedTime, float speed) {
        _shaderMeshAnimator->SetSpeed(speed);
        // Clears the callback of the former clip.
        _shaderMeshAnimator->Play(IndexOf(clip), Engine::Callback<void()>());
        _shaderMeshAnimator->Play(IndexOf(clip), normalizedTime);
    }

    // Fades to the clip. A base clip that is already playing goes on; any other clip begins anew.
    void CrossFadeClip(T clip) {
        const int index = IndexOf(clip);
        const bool isPlaying = _shaderMeshAnimator->PlayingIndex() == index;
        _shaderMeshAnimator->SetSpeed(1);
        if (IsBaseAnimation(clip)) {
            _currentBaseAnimation = clip;
            if (!isPlaying)
                _shaderMeshAnimator->Crossfade(index, Engine::Callback<void()>());
            return;
        }
        const Engine::Callback<void()> goBack{this, &ShaderMeshAnimatorController::SetBaseAnimation};
        if (isPlaying)
            _shaderMeshAnimator->Play(index, goBack);
        else
            _shaderMeshAnimator->Crossfade(index, goBack);
    }

    // Plays the clip so that it lasts animationTime seconds.
    void CrossFadeClip(T clip, float animationTime) {
        CrossFadeClip(clip);
        // Without a figure, the animator has no clips.
        if (_shaderMeshAnimator->PlayingIndex() != IndexOf(clip))
            return;
        const auto& animation = _shaderMeshAnimator->Animations().at(static_cast<std::size_t>(IndexOf(clip)));
        _shaderMeshAnimator->SetSpeed(animation.Length / animation.PlaybackSpeed / animationTime);
    }

    void CrossFadeClipSpeed(T clip, float speed) {
        CrossFadeClip(clip);
        _shaderMeshAnimator->SetSpeed(speed);
    }

    // Fades to the latest base clip. Called also when the animator has got its figure, which may be long
    // after the clip was requested.
    void SetBaseAnimation() {
        _shaderMeshAnimator->SetSpeed(1);
        _shaderMeshAnimator->Crossfade(IndexOf(BaseAnimation()), Engine::Callback<void()>());
    }

    void OnStarted() override { _currentBaseAnimation = BaseAnimation(); }

protected:
    virtual bool IsBaseAnimation(T animation) const = 0;

private:
    static int IndexOf(T clip) { return static_cast<int>(clip); }

    // Until a base clip is requested, it is the clip with which the animator begins.
    T BaseAnimation() const {
        return _currentBaseAnimation.value_or(static_cast<T>(_shaderMeshAnimator->CurrentAnimationIndex()));
    }

    std::optional<T> _currentBaseAnimation;
};

enum class ZombieAnimations : int { Attack, Dying, Hit, Run, Walk };

class ZombieMeshAnimatorController final : public ShaderMeshAnimatorController<ZombieAnimations> {
public:
    using ZombieAnimations = Shooter::Enemy::ZombieAnimations;

protected:
    bool IsBaseAnimation(ZombieAnimations animation) const override {
        return animation == ZombieAnimations::Dying || animation == ZombieAnimations::Run ||
               animation == ZombieAnimations::Walk;
    }
};

}
