#pragma once

#include "avatar/animation/AOverrideExitState.h"
#include "avatar/animation/SafeState.h"
#include "world/animation/IAnimationOverride.h"

namespace Quenlow::AnimatorExtras {

// Overrides an animator's clips by category T, without a visible jump: a request leads the animator to a safe
// state of the category and waits until it is there. Of several waiting requests only the latest counts.
template <Engine::Enumeration T>
class AnimatorWrapper : public Engine::Counted {
public:
    using ExitListener = Engine::Callback<void(AOverrideExitState<T>&)>;

    AnimatorWrapper() {
        for (const auto& [value, name] : Engine::EnumeratorsOf<T>())
            _categories[value];
    }

    // Binds the wrapper to an animator. Overrides that are already applied carry over to it.
    void Initialize(Engine::Animator& animator);

    // Call this when the animator has been rebuilt: subscribes to its new states.
    void OnRebind();

    // The listener is called each time the animator leaves an overridden state of the category.
    void RegisterStateExitListener(T category, const ExitListener& listener) {
        _categories.at(category).Exits.Subscribe(listener);
    }

    void UnregisterStateExitListener(T category, const ExitListener& listener) {
        _categories.at(category).Exits.Unsubscribe(listener);
    }

    // Applies the override as soon as the animator is in a safe state; null ends the current one. The data
    // must exist until then.
    void SetOverrideParameter(T category, IAnimationOverride* data);

    // Ends the current override; a waiting one stays.
    void ResetOverrideParameter(T category);

    // Overrides clips immediately. This override belongs to no category and stays.
    void ApplySimpleOverride(IAnimationOverride& data) {
        _controller->Apply(data.GetOverrides(_controller->Clips()));
    }

    const Engine::Handle<Engine::Animator>& Animator() const { return _animator; }

protected:
    // The category that overrides the same clips as this one, if there is one.
    virtual std::optional<T> ConflictingOverrideType(T) const { return std::nullopt; }

private:
    struct Category {
        bool IsAllowed = false;
        IAnimationOverride* Pending = nullptr;
        IAnimationOverride::Overrides Applied;
        Engine::Event<void(AOverrideExitState<T>&)> Exits;
    };

    void Apply(Category& category, IAnimationOverride& data) {
        category.Applied = data.GetOverrides(_controller->Clips());
        _controller->Apply(category.Applied);
    }

    void OnSafe(T category);

    void OnUnsafe(T category) { _categories.at(category).IsAllowed = false; }

    void RaiseExit(AOverrideExitState<T>& state) { _categories.at(state.Category()).Exits.Raise(state); }

    // Subscribes once, even if called again.
    template <class Port, class Handler>
    void SubscribeOnce(Port& port, Handler handler) {
        port.Unsubscribe(this, handler);
        port.Subscribe(this, handler);
    }

    Engine::Handle<Engine::Animator> _animator;
    Engine::Ref<Engine::AnimatorOverrideController> _controller;
    std::map<T, Category> _categories;
};

template <Engine::Enumeration T>
void AnimatorWrapper<T>::Initialize(Engine::Animator& animator) {
    if (_animator.Get() != &animator) {
        // The new animator has not reported a safe state yet.
        for (auto& [value, category] : _categories)
            category.IsAllowed = false;
        _animator = animator;
    }
    if (!_controller)
        _controller = Engine::Make<Engine::AnimatorOverrideController>(animator.Controller());
    animator.SetController(*_controller);
    OnRebind();
}

template <Engine::Enumeration T>
void AnimatorWrapper<T>::OnRebind() {
    if (!_animator)
        return;
    for (const auto& state : _animator->template Behaviours<SafeState<T>>()) {
        SubscribeOnce(state->SignalSafe(), &AnimatorWrapper::OnSafe);
        SubscribeOnce(state->SignalUnsafe(), &AnimatorWrapper::OnUnsafe);
    }
    for (const auto& state : _animator->template Behaviours<AOverrideExitState<T>>())
        SubscribeOnce(state->OnExit(), &AnimatorWrapper::RaiseExit);
}

template <Engine::Enumeration T>
void AnimatorWrapper<T>::SetOverrideParameter(T category, IAnimationOverride* data) {
    if (!data) {
        ResetOverrideParameter(category);
        return;
    }
    const OverrideParameters& parameters = OverrideParameters::Of(category);
    Category& changed = _categories.at(category);
    _animator->SetInt(parameters.Variant, data->Variant());
    if (changed.IsAllowed) {
        Apply(changed, *data);
        return;
    }
    _animator->SetBool(parameters.ChangeState, true);
    changed.Pending = data;
}

template <Engine::Enumeration T>
void AnimatorWrapper<T>::ResetOverrideParameter(T category) {
    const OverrideParameters& parameters = OverrideParameters::Of(category);
    _animator->SetInt(parameters.Variant, OverrideParameters::None);
    if (!_categories.at(category).IsAllowed)
        _animator->SetBool(parameters.ChangeState, true);
}

template <Engine::Enumeration T>
void AnimatorWrapper<T>::OnSafe(T category) {
    Category& changed = _categories.at(category);
    const std::optional<T> conflicting = ConflictingOverrideType(category);
    if (!conflicting || _categories.at(*conflicting).Applied.empty()) {
        for (auto& replaced : changed.Applied)
            replaced.Replacement = nullptr;
        _controller->Apply(changed.Applied);
    }
    changed.Applied.clear();
    if (IAnimationOverride* const pending = std::exchange(changed.Pending, nullptr))
        Apply(changed, *pending);
    else
        changed.IsAllowed = true;
}

}
