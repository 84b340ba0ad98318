#pragma once

#include "avatar/animation/AOverrideExitState.h"
#include "avatar/animation/SafeState.h"
#include "world/animation/IAnimationOverride.h"

namespace Quenlow::AnimatorExtras {

// Replaces an animator's clips by category, without anybody seeing them change: it waits until the animator
// is in a safe state of the category, and leads it there. Of several requests that wait, the latest counts. T
// names the categories.
template <Engine::Enumeration T>
class AnimatorWrapper : public Engine::Counted {
public:
    using ExitListener = Engine::Callback<void(AOverrideExitState<T>&)>;

    AnimatorWrapper() {
        for (const auto& [value, name] : Engine::EnumeratorsOf<T>())
            _categories[value];
    }

    // Binds it to an animator, which keeps what has been replaced.
    void Initialize(Engine::Animator& animator);

    // The animator may have new states.
    void OnRebind();

    // What is told each time that a state of the category has been left.
    void RegisterStateExitListener(T category, const ExitListener& listener) {
        _categories.at(category).Exits.Subscribe(listener);
    }

    void UnregisterStateExitListener(T category, const ExitListener& listener) {
        _categories.at(category).Exits.Unsubscribe(listener);
    }

    // Plays the clips as soon as they can be exchanged; null ends what plays. The data has to stay.
    void SetOverrideParameter(T category, IAnimationOverride* data);

    // Ends what plays, but not what still waits.
    void ResetOverrideParameter(T category);

    // Replaces clips at once, for good.
    void ApplySimpleOverride(IAnimationOverride& data) {
        _controller->Apply(data.GetOverrides(_controller->Clips()));
    }

    const Engine::Handle<Engine::Animator>& Animator() const { return _animator; }

protected:
    // The category that replaces the same clips as this one, if there is one.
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

    void Consume(T category);

    void Block(T category) { _categories.at(category).IsAllowed = false; }

    void Dispatch(AOverrideExitState<T>& state) { _categories.at(state.Category()).Exits.Raise(state); }

    // A second time changes nothing.
    template <class Port, class Handler>
    void Hook(Port& port, Handler handler) {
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
        // It has yet to tell where it is safe.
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
        Hook(state->SignalSafe(), &AnimatorWrapper::Consume);
        Hook(state->SignalUnsafe(), &AnimatorWrapper::Block);
    }
    for (const auto& state : _animator->template Behaviours<AOverrideExitState<T>>())
        Hook(state->OnExit(), &AnimatorWrapper::Dispatch);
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
void AnimatorWrapper<T>::Consume(T category) {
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
