#pragma once

#include "engine/input/InputActionAsset.h"
#include "engine/ui/Controls.h"

namespace Engine {

class UiEvents;

// Lets the player use the interface without a pointer: Part<ControlSelection>(). Navigate moves a selection,
// which a frame marks, to the nearest control in that direction, and Submit clicks this control. Tab goes to
// the next control or, while the player types, to the next text field. Using a pointer hides the selection.
// Where no control lies in a direction, Navigate scrolls. Submit takes the handle of an IHandleControl, which
// Navigate then moves, and lets go of it again. In the same way, the letters of a text field are chosen
// without a keyboard.
class ControlSelection {
public:
    // Whether a key or stick may move the selection at present, or else has another use in the game.
    using Filter = std::function<bool(const InputControl&)>;

    ControlSelection();
    ~ControlSelection();
    ControlSelection(const ControlSelection&) = delete;
    ControlSelection& operator=(const ControlSelection&) = delete;

    // Reads the actions Navigate, Submit, Point and Click of this map.
    void Follow(const InputActionMap& actions);

    // Without a filter, all keys and sticks select. One that the filter refuses hides the selection. A new
    // filter hides it, too: a key that the player still uses as before must not press a button.
    void SetFilter(Filter filter);

    // Moves the selection out of the text field in which the player types. The field gets all keys, and calls
    // this for Tab and for the arrows up and down.
    void LeaveTextField(const KeyEvent& event);

    // The object that the frame marks, or none.
    const Handle<SceneNode>& Selected() const { return _selected; }

private:
    class Frame;

    void OnNavigate(const InputActionContext& context);
    void OnSubmit(const InputActionContext& context);
    void OnInput(const InputEvent& event);

    bool MaySelect(const InputControl& control) const;

    void Submit(SceneNode& control, bool isKey);
    // Moves the handle of the selected control, and returns true, if the direction is meant for it.
    bool TryMoveHandle(const Vector2& direction) const;

    // Selects the nearest control in a direction, or the nearest of all for (0, 0).
    void Move(const Vector2& direction);
    // Selects the next control in the order in which they are drawn.
    void MoveOn(bool isBackwards);
    void Select(const ShownControl& control);
    // Selects the text field in which the player types.
    void SelectFocused();
    // Passes typed text to the selected control, if it is a text field.
    void Focus();
    void Hide();

    void Process();
    void ShowFrame();

    UiEvents& _events;
    Filter _filter;
    Handle<SceneNode> _selected;
    // The selected object's name, by which its successor is known if it is made anew.
    std::string _name;
    // Whether the player has taken the handle of the selected control.
    bool _hasHandle = false;
    // Where the selected control is, or was when it vanished; none while the selection is hidden.
    std::optional<Rect> _place;
    // The key or stick that is held to move the selection, or null.
    const InputControl* _held = nullptr;
    // The direction in which _held moves the selection.
    Vector2 _direction;
    double _nextMove = 0;
    // The actions for this frame's keys. They are put off until UiEvents has handled the keys, so that a text
    // field does not get the key that has selected it.
    std::vector<std::function<void()>> _due;
    Handle<Frame> _frame;
    Callback<void(const InputEvent&)> _atInput;
    const PhaseWork _processing{Phase::Pointers, [this] { Process(); }};
    const PhaseWork _showing{Phase::Cameras, [this] { ShowFrame(); }};
};

}
