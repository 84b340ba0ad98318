#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Engine {

// How a canvas shows one of its objects.
struct CanvasView {
    // The matrix from the object's space to that of the canvas's picture.
    Matrix4 Placement{1};
    // The part of the picture that masks leave visible; none if there is no mask.
    std::optional<Rect> Clip;
    float Alpha = 1;
    bool TakesPointer = true;

    // The box that a rectangle of the object covers in the picture.
    Rect PlaceOf(const Rect& area) const;
};

// Calls visit(graphic, view) for each graphic that a canvas with a picture of its own shows, in the order in
// which they are painted.
void VisitGraphics(const Canvas& canvas, const std::function<void(Graphic&, const CanvasView&)>& visit);

}
