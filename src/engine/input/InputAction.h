#pragma once

#include "engine/input/InputBinding.h"

namespace Engine {

class InputAction;
class InputActionAsset;

enum class InputActionType {
    Value,       // follows the binding that is pushed furthest
    Button,      // pressed, and let go
    PassThrough, // every change of each binding, also back to zero; it only performs
};

enum class InputActionPhase {
    Disabled,
    Waiting,   // nothing is pushed
    Started,   // something is, though a button not as far as to count as pressed
    Performed, // it counts
    Canceled,  // told when it has ended; the action itself waits by then
};

// What an action tells its listeners.
struct InputActionContext {
    InputAction& Action;
    InputActionPhase Phase;
    // What was pushed, or none.
    const InputControl* Control;
    // As Value and Vector of the action at that moment.
    float Value;
    Engine::Vector2 Vector;
};

// What the player means by pressing, pushing or moving something: to jump, to look around. It hears the
// controls of its bindings one event after the other, so that a press and a release within one frame are both
// told; a held key's repeats are none. Two actions on one control both hear it. Handlers may switch actions:
// one that is switched on by a press does not hear that very press.
class InputAction final : public Counted {
public:
    struct Definition {
        std::string Name;
        std::string Id;
        InputActionType Type = InputActionType::Value;
        // Whether a button that is already held down counts when the action is switched on. Values always do.
        bool ChecksInitialState = false;
        // If set, only a press that is let go within so many seconds performs.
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

    // For a button once in each press; for the others at each change.
    EventPort<void(const InputActionContext&)>& Performed() { return _performed; }

    // All has been let go, or the action was switched off meanwhile.
    EventPort<void(const InputActionContext&)>& Canceled() { return _canceled; }

    // --- State ---

    // Off at first.
    bool IsEnabled() const { return _isEnabled; }

    void Enable() { Switch(true, _isResting); }

    void Disable() { Switch(false, _isResting); }

    // An action that rests behaves as if it were off, whoever switches it on or off meanwhile.
    void SetResting(bool isResting) { Switch(_isEnabled, isResting); }

    InputActionPhase Phase() const { return _phase; }

    // Zero while nothing is pushed or the action is off. Of a value with two axes its length.
    float Value() const;

    // Of a value with one axis, that is x.
    const Vector2& Vector() const { return _vector; }

    bool IsPressed() const { return _phase == InputActionPhase::Performed; }

    // What the value comes from, or none. A movement (see InputControl::IsMovement) is the way made in this
    // frame; anything else is how far something is pushed.
    const InputControl* ActiveControl() const { return _control; }

private:
    friend class InputActionLoop;

    bool IsListening() const { return _phase != InputActionPhase::Disabled; }

    void Switch(bool isEnabled, bool isResting);
    void Begin();
    void End();
    void Hear(const InputControl& control);
    // Looks at what was pushed already when the action was switched on.
    void CheckState();

    bool PassesThrough() const { return Type() == InputActionType::PassThrough && !_definition.LongestTap; }

    void PassOn(const BoundControls& bound, const InputControl* control);
    void Push(const BoundControls& bound);
    void Release();
    // The binding that is pushed furthest, or none if nothing is pushed.
    const BoundControls* Strongest() const;
    // Takes over the value of a binding; whether that is news.
    bool Take(const BoundControls& bound);
    void Cancel(InputActionPhase next);
    void Tell(InputActionPhase phase, const InputControl* control);

    const Definition _definition;
    const Handle<InputActionAsset> _asset;
    // Actions hear an event in the order in which they were made.
    const long _order;
    std::vector<BoundControls> _controls;
    bool _isEnabled = false;
    bool _isResting = false;
    InputActionPhase _phase = InputActionPhase::Disabled;
    Vector2 _vector;
    bool _isVector = false;
    const InputControl* _control = nullptr;
    bool _isToBeChecked = false;
    // The button was down already when the action was switched on: that is no press.
    bool _isHeldSinceBefore = false;
    double _pressedAt = 0;
    Event<void(const InputActionContext&)> _started;
    Event<void(const InputActionContext&)> _performed;
    Event<void(const InputActionContext&)> _canceled;
};

}
