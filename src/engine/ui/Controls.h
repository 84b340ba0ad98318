#pragma once

#include "engine/ui/ScrollArea.h"

// Functions that find and use the controls on the screen without a pointer.
namespace Engine {

// A control whose handle can be dragged in all directions. Without a pointer, the player selects the handle,
// takes it, and moves it in steps.
class IHandleControl {
public:
    virtual ~IHandleControl() = default;
    virtual const Rectangle& HandleRectangle() const = 0;
    // Moves the handle by one step. The direction is up, down, left or right, and has length 1.
    virtual void MoveHandle(const Vector2& direction) = 0;
};

// A part of a control that lies beside it, such as the text of a tick box. Without a pointer, both are
// selected together.
class IControlLabel {
public:
    virtual ~IControlLabel() = default;
    virtual SceneNode& Control() const = 0;
};

// An object on the screen that can be clicked or dragged.
struct ShownControl {
    Handle<SceneNode> Node;
    // The box around it, or around the handle of an IHandleControl, in pixels.
    Rect Place;
    // The scroll area out of whose window it has been scrolled, or none while it is in sight.
    Handle<ScrollArea> HiddenIn;
};

// The controls that can be seen on the screen, in the order in which they are drawn. A graphic that fills the
// screen, such as the shade of a popup, is no control, and hides those behind it.
std::vector<ShownControl> FindControls();

// Scrolls until the whole control is in sight.
void BringIntoView(const ShownControl& control);

// Scrolls what lies in the middle of the screen by a step, so that more of it is seen in this direction. Does
// nothing if the control is a part of it, since the control would go out of sight.
void ScrollBeside(const SceneNode& control, const Vector2& direction);

// Clicks the middle of an object, if it handles clicks.
void Click(SceneNode& node);

}
