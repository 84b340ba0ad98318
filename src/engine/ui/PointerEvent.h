#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

class Camera;

enum class PointerButton { Left, Right, Middle };

// The state of a pointer, which is a mouse button or a finger. All handlers of a press, from down to up, get
// the same object, so their changes last for the rest of the press. Positions are in pixels from the lower
// left of the screen.
struct PointerEvent {
    // 0 and up for fingers; -1, -2 and -3 for the mouse's left, right and middle button.
    int Id = -1;
    // Fingers count as the left button.
    PointerButton Button = PointerButton::Left;
    Vector2 Position;
    // The movement since the last event of this pointer.
    Vector2 Delta;
    Vector2 PressPosition;
    Vector2 ScrollDelta;
    // The camera through which the pointer hit the object that it is over; none for an overlay.
    Handle<Camera> EnterCamera;
    // The camera through which the pointer hit the object that it pressed; none for an overlay.
    Handle<Camera> PressCamera;
    // The object under the pointer.
    Handle<SceneNode> Hovered;
    // The object that took the press. Handlers may choose another one.
    Handle<SceneNode> Pressed;
    // The object that gets the drag. Handlers may choose another one.
    Handle<SceneNode> Dragged;
    bool IsDragging = false;
    // Whether a drag begins only after the pointer has moved a certain distance.
    bool UsesDragThreshold = true;
};

// Components implement these interfaces to get pointer events. An event goes to the nearest object, from the
// one under the pointer upwards, that has an enabled handler for it, and there to all enabled handlers. A
// press brings down, up and click in this order; the click only if the pointer is still over the object and
// has not dragged another one.

class IPointerDownHandler {
public:
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};

class IPointerUpHandler {
public:
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};

class IPointerClickHandler {
public:
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};

// Enter and exit events also go to all objects above: a pointer over a child is also over its parent.
class IPointerEnterHandler {
public:
    virtual ~IPointerEnterHandler() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};

class IPointerExitHandler {
public:
    virtual ~IPointerExitHandler() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};

// Called at the press, before the pointer has moved.
class IPotentialDragHandler {
public:
    virtual ~IPotentialDragHandler() = default;
    virtual void OnPotentialDrag(PointerEvent& event) = 0;
};

class IBeginDragHandler {
public:
    virtual ~IBeginDragHandler() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};

// A component that can be dragged must implement this interface: a press looks for it.
class IDragHandler {
public:
    virtual ~IDragHandler() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
};

class IEndDragHandler {
public:
    virtual ~IEndDragHandler() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};

// Called when the mouse wheel turns.
class IScrollHandler {
public:
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};

// Called when the object becomes the selected one, and when it no longer is.
class ISelectHandler {
public:
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

// Typed text, or a key that is pressed or repeats.
struct KeyEvent {
    std::string Text;
    // The control's name on the keyboard, as in "leftArrow"; empty for text.
    std::string Key;
    // The modifier keys that were held.
    bool HasShift = false;
    bool HasControl = false;
};

// Called for the selected object only.
class IKeyHandler {
public:
    virtual ~IKeyHandler() = default;
    virtual void OnKey(const KeyEvent& event) = 0;
};

}
