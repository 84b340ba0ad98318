#pragma once

#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiComponent.h"
#include "foundation/values/SerializedValues.h"

#include <set>

namespace Quenlow::Zimbary::Tools {

// The game's button: tells of clicks, also of those that come while it cannot be used, and plays an authored
// animation for each state that comes to show. Its states are a set: a selected button can be pressed, and
// one that is disabled stays selected. What shows is Disabled alone, or Pressed over Selected or Normal.
class TweenButton : public Engine::UiComponent,
                    public Engine::IPointerClickHandler,
                    public Engine::IPointerDownHandler,
                    public Engine::IPointerUpHandler {
public:
    // Normal is always there. No event brings Highlighted.
    enum class State { Normal, Selected, Highlighted, Pressed, Disabled };

    bool _interactable = true;
    bool _startSelected = false;
    // A state may have none.
    Gameplay::Utils::SerializedDictionary<State, Engine::Handle<Engine::Tween>> _stateAnimations;

    // The button's own permission, beside that of the canvas groups above it.
    bool Interactable() const { return _interactable; }

    void SetInteractable(bool interactable);

    bool Selected() const { return Has(State::Selected); }

    void SetSelected(bool selected);

    bool IsInteractable() const { return !Has(State::Disabled); }

    bool IsPressed() const { return Has(State::Pressed); }

    bool IsHighlighted() const { return Has(State::Highlighted); }

    Engine::EventPort<void()>& OnClick() { return _onClick; }

    // A click while the button cannot be used.
    Engine::EventPort<void()>& OnInvalidClick() { return _onInvalidClick; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnCanvasGroupChanged() override;

    void OnParentChanged() override { OnCanvasGroupChanged(); }

    void OnPointerClick(Engine::PointerEvent& event) override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;

private:
    bool Has(State state) const { return _currentStates.contains(state); }

    void Play(State state);
    void Rewind(State state);
    void StateAdded(State state);
    void StateRemoved(State state);
    // Animates the change; the set is still as it was before.
    void AnimateAdded(State state);
    void AnimateRemoved(State state);
    void ResetAnimations();
    void ReapplyAnimations();
    void OnChangeInteractable();

    std::set<State> _currentStates = {State::Normal};
    bool _isReady = false;
    bool _started = false;
    bool _groupsAllowInteraction = true;
    Engine::Event<void()> _onClick;
    Engine::Event<void()> _onInvalidClick;
};

}
