#pragma once

#include "foundation/callbacks/ActionSemaphore.h"
#include "foundation/values/ObservableValue.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Makes the button beside it one that is on or off.
class TweenToggle : public Engine::Component, public Utils::ISemaphoreReceiver {
public:
    bool Selected() const { return _selected.Value(); }

    // Sets the value; with ignoreEvents, OnSelect is not raised.
    void SetToggle(bool selected, bool ignoreEvents);

    // Lets only the button look unselected; the value stays.
    void ResetToggle();

    // Tells of changes, but for those that SetToggle keeps silent.
    Utils::BoolActionSemaphore& OnSelect() { return _boolActionSemaphore; }

    // Tells of every change.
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
