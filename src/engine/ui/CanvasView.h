#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Engine {

// How a canvas shows one of its objects.
struct CanvasView {
    // From the object's space to that of the canvas's picture.
    Matrix4 Placement{1};
    // The part of the picture that the masks leave visible; none if there is no mask.
    std::optional<Rect> Clip;
    float Alpha = 1;
    bool TakesPointer = true;

    // What a rectangle of the object takes up of the picture.
    Rect PlaceOf(const Rect& area) const;
};

// Calls visit(graphic, view) for everything that a canvas with a picture of its own shows, in the order in
// which it is painted.
void VisitGraphics(const Canvas& canvas, const std::function<void(Graphic&, const CanvasView&)>& visit);

}
