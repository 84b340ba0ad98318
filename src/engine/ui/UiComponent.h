#pragma once

#include "engine/ui/Rectangle.h"

namespace Engine {

// Whether a value that code sets raises the same event as a change by the player.
enum class Notify : bool { Nobody, Listeners };

// Base of the components that need a rectangle, which their object gets with them.
class UiComponent : public Component {
public:
    using Needs = Engine::Rectangle;

    Engine::Rectangle& Rectangle() const { return static_cast<Engine::Rectangle&>(Transform()); }

    // The nearest canvas on this object or above it, or null.
    Canvas* NearestCanvas() const;

protected:
    UiComponent() = default;

    // Marks the object for being drawn anew.
    void MarkForDrawing() const;
    // Marks the layout for an update, since the object wants another size or other places for its children.
    void MarkForLayout() const;
};

}
