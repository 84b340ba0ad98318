#pragma once

#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiComponent.h"
#include "foundation/values/SerializedValues.h"

#include <set>

namespace Quenlow::Zimbary::Tools {

// The game's button. It raises events for clicks, even while it is disabled, and plays an authored animation
// for each state that it shows. It can have several states at once: a selected button can also be pressed or
// disabled. It shows Disabled alone, or else Pressed on top of Selected or Normal.
class TweenButton : public Engine::UiComponent,
                    public Engine::IPointerClickHandler,
                    public Engine::IPointerDownHandler,
                    public Engine::IPointerUpHandler {
public:
    // Normal is always set. Highlighted is set by no event.
    enum class State { Normal, Selected, Highlighted, Pressed, Disabled };

    bool _interactable = true;
    bool _startSelected = false;
    // The animations of the states. A state may have none.
    Gameplay::Utils::SerializedDictionary<State, Engine::Handle<Engine::Tween>> _stateAnimations;

    // The button's own setting. IsInteractable also takes the canvas groups above it into account.
    bool Interactable() const { return _interactable; }

    void SetInteractable(bool interactable);

    bool Selected() const { return Has(State::Selected); }

    void SetSelected(bool selected);

    bool IsInteractable() const { return !Has(State::Disabled); }

    bool IsPressed() const { return Has(State::Pressed); }

    bool IsHighlighted() const { return Has(State::Highlighted); }

    Engine::EventPort<void()>& OnClick() { return _onClick; }

    // Raised by a click while the button is disabled.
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
    // Plays the animations for a state that is being added; called before _currentStates is changed.
    void AnimateAdded(State state);
    // Plays the animations for a state that is being removed; called before _currentStates is changed.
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
