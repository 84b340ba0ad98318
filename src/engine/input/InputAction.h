#pragma once

#include "engine/input/InputBinding.h"

namespace Engine {

class InputAction;
class InputActionAsset;

enum class InputActionType {
    Value,       // has the value of the binding that is pushed furthest
    Button,      // is pressed and released
    PassThrough, // reports each change of each binding, also back to zero, always as Performed
};

enum class InputActionPhase {
    Disabled,
    Waiting,   // no control is pushed
    Started,   // a control is pushed, but a button not far enough to count as pressed
    Performed, // a button is pressed, or a value is not zero
    Canceled,  // only in events: the action has ended, and is Waiting or Disabled again
};

// What an action passes to its listeners.
struct InputActionContext {
    InputAction& Action;
    InputActionPhase Phase;
    // The control that was pushed, or null.
    const InputControl* Control;
    // The Value and Vector of the action at the moment of the event.
    float Value;
    Engine::Vector2 Vector;
};

// Something that the player can do in the game, such as to jump or to look around, bound to controls. An
// action handles input events one by one, so that a press and a release within one frame are both reported;
// automatic key repeats are ignored. Several actions can be bound to the same control. Handlers may enable
// and disable actions: an action that is enabled because of a press does not get that press itself.
class InputAction final : public Counted {
public:
    struct Definition {
        std::string Name;
        std::string Id;
        InputActionType Type = InputActionType::Value;
        // Whether a button that is already held down counts as pressed when the action is enabled. For
        // actions of type Value this is always so.
        bool ChecksInitialState = false;
        // If set, the action is performed only by a press that is released within this many seconds.
        std::optional<double> LongestTap;
        std::vector<InputBinding> Bindings;
    };

    InputAction(InputActionAsset& asset, Definition definition);

    const std::string& Name() const { return _definition.Name; }

    const std::string& Id() const { return _definition.Id; }

    InputActionType Type() const { return _definition.Type; }

    const std::vector<InputBinding>& Bindings() const { return _definition.Bindings; }

    // --- Events ---

    EventPort<void(const InputActionContext&)>& Started() { return _started; }

    // Raised once for each press of a button; for the other types, at each change.
    EventPort<void(const InputActionContext&)>& Performed() { return _performed; }

    // Raised when all controls have been released, or when the action was disabled while one was pushed.
    EventPort<void(const InputActionContext&)>& Canceled() { return _canceled; }

    // --- State ---

    // An action is disabled at first.
    bool IsEnabled() const { return _isEnabled; }

    void Enable() { SetState(true, _isSuspended); }

    void Disable() { SetState(false, _isSuspended); }

    // A suspended action behaves as if it were disabled, even if it is enabled meanwhile.
    void SetSuspended(bool isSuspended) { SetState(_isEnabled, isSuspended); }

    InputActionPhase Phase() const { return _phase; }

    // The value, or its length if it has two axes. Zero while no control is pushed or the action is disabled.
    float Value() const;

    // The value with both axes. If it has only one, that is x.
    const Vector2& Vector() const { return _vector; }

    bool IsPressed() const { return _phase == InputActionPhase::Performed; }

    // The control that the value comes from, or null. If that is a movement (see InputControl::IsMovement),
    // the value is the distance moved in this frame; otherwise it is how far the control is pushed.
    const InputControl* ActiveControl() const { return _control; }

private:
    friend class InputActionLoop;

    bool IsListening() const { return _phase != InputActionPhase::Disabled; }

    void SetState(bool isEnabled, bool isSuspended);
    void Begin();
    void End();
    void OnControlChanged(const InputControl& control);
    // Handles the controls that were already pushed when the action was enabled.
    void CheckState();

    bool PassesThrough() const { return Type() == InputActionType::PassThrough && !_definition.LongestTap; }

    void ReportChange(const BoundControls& bound, const InputControl* control);
    void OnPushed(const BoundControls& bound);
    void OnReleased();
    // The binding that is pushed furthest, or none if nothing is pushed.
    const BoundControls* Strongest() const;
    // Takes over the value of a binding. Returns whether that is a change.
    bool UpdateValue(const BoundControls& bound);
    void Cancel(InputActionPhase next);
    void Notify(InputActionPhase phase, const InputControl* control);

    const Definition _definition;
    const Handle<InputActionAsset> _asset;
    // Actions handle an event in the order in which they were made.
    const long _order;
    std::vector<BoundControls> _controls;
    bool _isEnabled = false;
    bool _isSuspended = false;
    InputActionPhase _phase = InputActionPhase::Disabled;
    Vector2 _vector;
    bool _isVector = false;
    const InputControl* _control = nullptr;
    bool _needsCheck = false;
    // Whether the button was already held down when the action was enabled, which does not count as a press.
    bool _isHeldSinceBefore = false;
    double _pressedAt = 0;
    Event<void(const InputActionContext&)> _started;
    Event<void(const InputActionContext&)> _performed;
    Event<void(const InputActionContext&)> _canceled;
};

}
