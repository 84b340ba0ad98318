#pragma once

#include "foundation/callbacks/ActionSemaphore.h"
#include "foundation/values/ObservableValue.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Turns the TweenButton on the same object into a toggle.
class TweenToggle : public Engine::Component, public Utils::ISemaphoreReceiver {
public:
    bool Selected() const { return _selected.Value(); }

    // Sets the value; with ignoreEvents, OnSelect is not raised.
    void SetToggle(bool selected, bool ignoreEvents);

    // Shows the button as unselected. The value stays.
    void ResetToggle();

    // Raised for changes, except for those made by SetToggle with ignoreEvents.
    Utils::BoolActionSemaphore& OnSelect() { return _boolActionSemaphore; }

    // Raised for every change.
    Engine::EventPort<void(const bool&)>& ActionHolder() override { return _selected.Changed(); }

    void OnCreated() override;

private:
    void SetSelected(bool selected);

    void ToggleSelection() { SetSelected(!Selected()); }

    Engine::Handle<Tools::TweenButton> _button;
    Utils::ObservableValue<bool> _selected;
    bool _semaphore = true;
    Utils::BoolActionSemaphore _boolActionSemaphore{[this] { return _semaphore; }, *this};
};

}
