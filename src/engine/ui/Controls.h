#pragma once

#include "engine/ui/ScrollArea.h"

// The interface as a player sees it who has no pointer.
namespace Engine {

// An object on the screen that can be clicked or dragged.
struct ShownControl {
    Handle<SceneNode> Node;
    // The box around it, in pixels.
    Rect Place;
    // The scroll area out of whose window it has been scrolled, or none while it is in sight.
    Handle<ScrollArea> HiddenIn;
};

// The controls on the screen, in the order in which they are drawn. A graphic that fills the screen, such as
// the shade of a popup, is no control, and hides those behind it.
std::vector<ShownControl> FindControls();

// Scrolls until the whole control is in sight.
void BringIntoView(const ShownControl& control);

// Clicks the middle of an object, if it handles clicks.
void Click(SceneNode& node);

}
