/*
 * Keeps the set of a button's states and animates each change. Pointer events and setters go
 * through StateAdded and StateRemoved, which animate first and change the set afterwards, so the
 * animation code still sees the old states. While _isReady is false, changes are only recorded,
 * and ReapplyAnimations shows them later.
 */
#include "ui/buttons/TweenButton.h"

#include "engine/ui/CanvasGroup.h"

using namespace Engine;

namespace Quenlow::Zimbary::Tools {

void TweenButton::SetInteractable(bool interactable) {
    _interactable = interactable;
    OnChangeInteractable();
}

void TweenButton::SetSelected(bool selected) {
    if (selected)
        StateAdded(State::Selected);
    else
        StateRemoved(State::Selected);
}

void TweenButton::OnCreated() {
    if (_startSelected)
        SetSelected(true);
    OnChangeInteractable();
}

void TweenButton::OnEnabled() {
    // Until OnStarted has run, enabling is ignored; OnStarted shows the states itself.
    if (!_started)
        return;
    _isReady = true;
    ReapplyAnimations();
}

void TweenButton::OnStarted() {
    _isReady = true;
    _started = true;
    ReapplyAnimations();
}

void TweenButton::OnDisabled() {
    // From here until OnEnabled, state changes are recorded without animation.
    _isReady = false;
    // The states are cleared below, so their animations must not show when the button is enabled again.
    for (const State state : _currentStates)
        Rewind(state);
    _currentStates = {State::Normal};
}

void TweenButton::OnCanvasGroupChanged() {
    const bool isAllowed = CanvasGroup::AllowUseOf(Node());
    // Goes on only if the answer of the groups differs from the stored one.
    if (std::exchange(_groupsAllowInteraction, isAllowed) != isAllowed)
        OnChangeInteractable();
}

void TweenButton::OnPointerClick(PointerEvent& event) {
    if (event.Button != PointerButton::Left || !IsOn())
        return;
    if (IsInteractable())
        _onClick.Raise();
    else
        _onInvalidClick.Raise();
}

void TweenButton::OnPointerDown(PointerEvent& event) {
    if (event.Button == PointerButton::Left)
        StateAdded(State::Pressed);
}

void TweenButton::OnPointerUp(PointerEvent& event) {
    if (event.Button == PointerButton::Left)
        StateRemoved(State::Pressed);
}

void TweenButton::Play(State state) {
    if (const Handle<Tween>* animation = _stateAnimations.Find(state))
        (*animation)->Play();
}

void TweenButton::Rewind(State state) {
    // The animation may be on another object, which may be destroyed before the button.
    if (const Handle<Tween>* animation = _stateAnimations.Find(state); animation && *animation)
        (*animation)->Rewind();
}

void TweenButton::StateAdded(State state) {
    if (Has(state))
        return;
    // Adding Disabled passes this check too, because it is not in the set yet. Other states added
    // to a disabled button are recorded unseen.
    if (_isReady && IsInteractable())
        AnimateAdded(state);
    _currentStates.insert(state);
}

void TweenButton::AnimateAdded(State state) {
    switch (state) {
    case State::Selected:
        ResetAnimations();
        Play(State::Selected);
        // Selecting ends a press, so the pointer up that follows finds no Pressed state to remove
        // and Selected keeps playing.
        _currentStates.erase(State::Highlighted);
        _currentStates.erase(State::Pressed);
        break;
    case State::Highlighted:
        if (!IsPressed())
            Play(State::Highlighted);
        break;
    case State::Pressed:
        if (IsHighlighted())
            Rewind(State::Highlighted);
        Play(State::Pressed);
        break;
    case State::Disabled:
        ResetAnimations();
        Play(State::Disabled);
        break;
    case State::Normal: // always set
        break;
    }
}

void TweenButton::StateRemoved(State state) {
    if (!Has(state))
        return;
    // Disabled is still in the set while it is being removed, so IsInteractable is false and the
    // state needs its own test.
    if (_isReady && (state == State::Disabled || IsInteractable()))
        AnimateRemoved(state);
    _currentStates.erase(state);
}

void TweenButton::AnimateRemoved(State state) {
    // A press hides the highlight, so there is nothing to undo.
    if (state == State::Highlighted && IsPressed())
        return;
    ResetAnimations();
    if (state == State::Pressed && IsHighlighted())
        Play(State::Highlighted);
    else if (state != State::Selected && Selected())
        Play(State::Selected);
    else
        Play(State::Normal);
}

void TweenButton::ResetAnimations() {
    // Disabled is shown alone, so no other animation needs rewinding.
    if (!IsInteractable()) {
        Rewind(State::Disabled);
        return;
    }
    if (IsPressed())
        Rewind(State::Pressed);
    else if (IsHighlighted())
        Rewind(State::Highlighted);
    Rewind(Selected() ? State::Selected : State::Normal);
}

void TweenButton::ReapplyAnimations() {
    ResetAnimations();
    if (!IsInteractable()) {
        Play(State::Disabled);
        return;
    }
    if (IsPressed())
        Play(State::Pressed);
    else if (IsHighlighted())
        Play(State::Highlighted);
    Play(Selected() ? State::Selected : State::Normal);
}

void TweenButton::OnChangeInteractable() {
    // Both conditions must hold: SetInteractable(true) under a blocking canvas group leaves the
    // button disabled. Calls without a change have no effect.
    if (_groupsAllowInteraction && _interactable)
        StateRemoved(State::Disabled);
    else
        StateAdded(State::Disabled);
}

}
