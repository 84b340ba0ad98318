#pragma once

#include "engine/ui/Rectangle.h"

namespace Engine {

// Whether a change from code is told as one by the player would be.
enum class Notify : bool { Nobody, Listeners };

// Base of what belongs on a rectangle: the object gets one with it.
class UiComponent : public Component {
public:
    using Needs = Engine::Rectangle;

    Engine::Rectangle& Rectangle() const { return static_cast<Engine::Rectangle&>(Transform()); }

    // The canvas that shows the object, or none.
    Canvas* CanvasOf() const;

protected:
    UiComponent() = default;

    // What the canvas shows of this object has to be drawn anew.
    void MarkForDrawing() const;
    // The object wants another size, or another place for its children.
    void MarkForLayout() const;
};

}
