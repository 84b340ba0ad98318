#pragma once

#include "engine/scene/SceneNode.h"

namespace Engine {

class Camera;

enum class PointerButton { Left, Right, Middle };

// What a pointer, which is a mouse button or a finger, does. The same event serves one press from down to up,
// so what a handler changes in it holds for the rest of the press. Places are in pixels from the screen's
// lower left.
struct PointerEvent {
    // 0 and up for fingers; -1, -2 and -3 for the mouse's left, right and middle button.
    int Id = -1;
    // Fingers count as the left one.
    PointerButton Button = PointerButton::Left;
    Vector2 Position;
    // Since the last event of this pointer.
    Vector2 Delta;
    Vector2 PressPosition;
    Vector2 ScrollDelta;
    // The camera that the object was hit through, none for an overlay: when the pointer came in, and when it
    // was pressed.
    Handle<Camera> EnterCamera;
    Handle<Camera> PressCamera;
    // What lies under the pointer at this moment.
    Handle<SceneNode> Hovered;
    // What has taken the press, and what gets the drag. Both may be handed to another object.
    Handle<SceneNode> Pressed;
    Handle<SceneNode> Dragged;
    bool IsDragging = false;
    // Whether a drag begins only once the pointer has left the place of the press.
    bool UsesDragThreshold = true;
};

// What components implement to get an event. It goes to the nearest object upwards that has a component for
// it, and there to every one that is on. A press brings down, up and click in this order; the click only if
// the pointer is still over the object and has not dragged another one.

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

// These two come to every object above as well: a pointer over a child is also over its parent.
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

// Comes with the press, before the pointer has moved.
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

// A component that is to be dragged needs this interface: the press looks for it.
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

// The mouse wheel.
class IScrollHandler {
public:
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};

// The object has become the selected one, or is so no more.
class ISelectHandler {
public:
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() = 0;
    virtual void OnDeselect() = 0;
};

// Typed text, or a key that has gone down or repeats.
struct KeyEvent {
    std::string Text;
    // The control's name on the keyboard, as in "leftArrow"; empty for text.
    std::string Key;
    // What was held at that moment.
    bool HasShift = false;
    bool HasControl = false;
};

// For the selected object only.
class IKeyHandler {
public:
    virtual ~IKeyHandler() = default;
    virtual void OnKey(const KeyEvent& event) = 0;
};

}
